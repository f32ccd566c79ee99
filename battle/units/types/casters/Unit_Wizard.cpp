/*
 * Each cast calls up one unit of the kind named in the skill's row, close to the caster, and shows
 * the effect only if a unit came.
 */
#include "battle/units/types/casters/Unit_Wizard.h"

#include "battle/units/types/Tricks.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "data/tables/UnitSheets.h"

void Unit_Wizard::SkillTrigger() {
    constexpr float Spread = 0.4f;
    const Vec2 place = Tricks::Scatter(RootPosition(), Spread);
    if (Tricks::Summon(Tricks::TypeOfRow(SkillRow().summonMonsterID), place))
        EffectManager::Instance().PlayEffect(EffectDefine::EF_SUMMON, place);
    // Set back whether or not a unit came.
    skillCoolDown = 0.0f;
}
