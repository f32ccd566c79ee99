#include "battle/traps/shared/TrapTemplate.h"

#include "engine/base/Log.h"
#include "engine/puppet/Puppet.h"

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
