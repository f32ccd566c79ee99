/*
 * Strikes the foes in range once with physical damage, raised by a factor for the weakened ones,
 * then recycles.
 */
#include "battle/units/skills/blasts/DeadlySickle.h"

#include "battle/IHittable.h"
#include "battle/UnitDeathReason.h"
#include "battle/traps/shared/TrapEffects.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/GameTypes.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/HeroSheets.h"

void DeadlySickle::Init() {
    PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1184);
    PlaySound(SoundDefine::GameSkill1184);
}

void DeadlySickle::Launch() {
    HitUnitWithSkillRange([this](IHittable& target) {
        if (!IsFoe(target)) return;
        // The limit itself counts: 50 of 100 health gives param1, 51 gives 1. The factor
        // multiplies what GetDamage returns, not the damage put into it.
        const float factor = target.CurrentHp() / target.MaxHp() <= 0.5f ? skillSheet->param1 : 1.0f;
        target.BeAttack(CalcUtility::GetDamage(target, Damage(), AttackType::Physic, -1) * factor,
                        UnitDeathReason::Damage);
    });
    Recycle();
}
