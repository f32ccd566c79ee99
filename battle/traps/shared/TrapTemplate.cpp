#include "battle/traps/shared/TrapTemplate.h"

#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/puppet/Puppet.h"

void TrapTemplate::GetAnimation() {
    Trap::GetAnimation();
    if (!await || !attack || !reload) throw std::runtime_error("GetAnimation Error");
}

void TrapTemplate::AttackReadyStateEnter() {
    skeletonAnimation->Play("raise", PlayMode::Once);
}

void TrapTemplate::AttackTrigger() {
    if (const IHittable* target = SightDetect_ihittable_wall()) LookAt(target->RealPosition());
    Log(std::string(trapName) + " AttackTrigger");
}

void TrapTemplate::LearnTrait(int, const TrapCharacter&) {
    Log(std::string(trapName) + " UpGradeTier");
}
