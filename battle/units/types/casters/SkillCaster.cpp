/*
 * Extends a unit with a skill that it releases whenever its cooldown has passed and the subclass
 * wants it. The cooldown counts up towards the interval, so a full counter means ready. Entering
 * the release state plays the skill clip, whose event triggers the effect and whose end leaves the
 * state.
 */
#include "battle/units/types/casters/SkillCaster.h"

#include "core/pools/ActorDefine.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void SkillCaster::Inherit(const Unit& before) {
    // Has to run before Init, which reads this to decide whether the unit starts with a full
    // counter. The cast needs the earlier unit to be a SkillCaster as well.
    isReused = true;
    if (firstLoad == FirstLoad::Kept) skillCoolDown = static_cast<const SkillCaster&>(before).skillCoolDown;
}

void SkillCaster::Init(const UnitSheet& sheet) {
    Unit::Init(sheet);
    skillCDInterval = SkillInterval();
    if (firstLoad == FirstLoad::Full || (firstLoad == FirstLoad::FullWhenNew && !isReused))
        skillCoolDown = skillCDInterval;
}

float SkillCaster::SkillInterval() const {
    return static_cast<float>(SkillRow().skillReleaseInterval);
}

void SkillCaster::GetAnimation() {
    Unit::GetAnimation();
    skill = skeletonAnimation->FindClip(ActorDefine::ANIMATION_NAME_UNIT_SKILL);
}

void SkillCaster::OnFrame() {
    // The time spent on releasing the skill doesn't count towards the next one.
    if (CurState() != UnitState::SkillRelease) skillCoolDown += Time().delta;
    if (decidesLast) Unit::OnFrame();
    // With decidesLast the unit's own frame has already run and may have killed it, so a dead unit
    // must not start a skill.
    if (!IsDie()) DetectionSkillRelease();
    if (!decidesLast) Unit::OnFrame();
}

void SkillCaster::DetectionSkillRelease() {
    if (!IsSkillCDLoad() && !DetectBlockSkill() && WantsToRelease()) ChangeState(UnitState::SkillRelease);
}

void SkillCaster::SkillReleaseStateEnter() {
    Unit::SkillReleaseStateEnter();
    SetSpineAnimation(
        skill, false, [this] { SkillExit(); }, true);
}

void SkillCaster::HandleEvent(std::string_view event) {
    Unit::HandleEvent(event);
    if (event == ActorDefine::ANIMATION_EVENT_UNIT_SKILL) SkillTrigger();
}
