/*
 * Puts the units in range into one state for param1, then recycles; targets that are not units are
 * passed over.
 */
#include "battle/units/skills/blasts/IceFog.h"

#include "battle/IHittable.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/HeroSheets.h"

void IceFog::Launch() {
    // Drawn once before the hits, so that everyone shares it. An empty pool means Freeze.
    const StateType trouble = statePool.empty() ? StateType::Freeze : RandomUtility::AnyOf(statePool);
    PlaySound(SoundDefine::RoleSkill1242);
    PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1242);
    HitUnitWithSkillRange([&](IHittable& target) {
        if (Unit* unit = target.AsUnit()) unit->AddFixedState(trouble, 0.0f, skillSheet->param1, "AUTO");
    });
    Recycle();
}
