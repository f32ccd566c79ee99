/*
 * Sets off a blast at the skill event, unless the robot is at a portal.
 */
#include "battle/units/types/fighters/Unit_PPRobot.h"

#include <utility>

#include "battle/units/types/Tricks.h"
#include "core/pools/ActorDefine.h"
#include "engine/puppet/Puppet.h"

void Unit_PPRobot::GetAnimation() {
    Unit::GetAnimation();
    // The clip that Unit found for the attack becomes the death clip and "attack1" takes its
    // place, so Unit's method must run first.
    death = std::exchange(attack, skeletonAnimation->FindClip("attack1"));
}

void Unit_PPRobot::HandleEvent(std::string_view event) {
    Unit::HandleEvent(event);
    if (event == ActorDefine::ANIMATION_EVENT_UNIT_SKILL && !Tricks::IsPortalAt(RootPosition()))
        Tricks::Explode(*this, ActorDefine::PLAYER_LAYER | ActorDefine::NEUTRALITY_LAYER);
}
