/*
 * Counts the bleeding units anew on each call and adds the shared s_BonusCount to get one damage
 * factor.
 */
#include "battle/units/skills/HamsterSkillAbility.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "data/formulas/RoleAbility.h"

float HamsterSkillAbility::GetTotalMultiplier() {
    const auto bleeding = std::ranges::count_if(MapController::Instance().AllUnit(), [](const Unit* unit) {
        return unit->stateSystem->IsBringState(StateType::Bleed);
    });
    // With a base of 0.05, 2 hamsters and 4 bleeding units give 1.3. The factor never falls below
    // 1.
    return std::max(
               RoleAbility::values.m_HamsterBaseAtkMultiplier * static_cast<float>(s_BonusCount + bleeding),
               0.0f) +
           1.0f;
}
