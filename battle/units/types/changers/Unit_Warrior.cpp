/*
 * Spends the first hit on the shield and passes the later ones on to Unit. BeAttack enters
 * SkillRelease, whose entry plays the clip "change", and the end of that clip calls SkillExit.
 */
#include "battle/units/types/changers/Unit_Warrior.h"

#include <utility>

#include "battle/units/UnitStateSystem.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "engine/puppet/Puppet.h"

void Unit_Warrior::BeAttack(float damageValue, UnitDeathReason reason, IHittable* source,
                            const TrapEntityIDAndAttackTime* trap, bool overrideHitParticleRate,
                            float overrideRate) {
    if (IsDie()) return;
    // The test clears the flag as well, so the damage of exactly one hit is dropped, whatever its
    // size or reason.
    if (!std::exchange(canSkill, false))
        return Unit::BeAttack(damageValue, reason, source, trap, overrideHitParticleRate, overrideRate);
    TakeSecondForm();
    EffectManager::Instance().PlayEffect(EffectDefine::EF_SHIELD_BREAK, stateSystem->Position());
    SoundManager::Instance().PlayRandomSound(RealPosition(), SoundDefine::woodsmash);
    ChangeState(UnitState::SkillRelease);
}

void Unit_Warrior::SkillReleaseStateEnter() {
    Unit::SkillReleaseStateEnter();
    // Without this callback nothing here would end the state.
    SetSpineAnimation(
        skeletonAnimation->FindClip("change"), false, [this] { SkillExit(); }, true);
}
