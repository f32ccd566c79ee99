/*
 * Hits foes once for a part of the health they have left, then recycles.
 */
#include "battle/units/skills/blasts/CurseBaby.h"

#include "battle/UnitDeathReason.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"

void CurseBaby::Launch() {
    PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1182);
    PlaySound(SoundDefine::GameSkill1182);
    // With a ratio of 0.3, a unit at 200 health loses 60, and one at 50 loses 15.
    const float hpRatio = Grown(skillSheet->param1);
    HitFoes([hpRatio](Unit& unit) {
        if (!unit.IsBoss() && hpRatio > 0.0f)
            unit.BeAttack(unit.CurrentHp() * hpRatio, UnitDeathReason::Damage);
    });
    Recycle();
}
