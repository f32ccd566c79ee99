/*
 * Launch starts a routine that stuns units in range at once and hurts them only after param1
 * seconds, when the stun ends too. The list made at the first step decides who is hurt, so a
 * latecomer goes free.
 */
#include "battle/units/skills/blasts/ChristmasSong.h"

#include "battle/IHittable.h"
#include "battle/UnitDeathReason.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/GameTypes.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/HeroSheets.h"

void ChristmasSong::Launch() {
    Sing();
}

Routine ChristmasSong::Sing() {
    PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1241);
    PlaySound(SoundDefine::RoleSkill1241);
    HitUnitWithSkillRange([this](IHittable& target) {
        if (!target.AsUnit() || target.IsDie()) return;
        preHitList.emplace_back(target.AsUnit());
        target.AsUnit()->AddFixedState(StateType::Dizziness, 0.0f, skillSheet->param1, "AUTO");
    });
    co_await GameSeconds(skillSheet->param1);
    for (const Ref<Unit>& unit : preHitList) {
        // During the wait a listed unit may have gone or been killed by something else.
        if (unit && !unit->IsDie())
            unit->BeAttack(CalcUtility::GetDamage(*unit, Damage(), AttackType::Magic, -1),
                           UnitDeathReason::Damage);
    }
    PlayEffect(EffectDefine::EF_CAROL_LAST_CHORD);
    Recycle();
}
