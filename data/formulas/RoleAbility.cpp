/*
 * Works out what the current hero gives at its level and through its unlocked skills. Load clears
 * the values, sets health and blood stones from the level, then lets each unlocked skill fill in
 * its own values; the others stay 0. One skill also reaches outside: it reads the unit type kept
 * in AllAbility::SmallUnit and raises the damage to it in Globality. ResetValue doesn't take that
 * back, so Globality::ResetAllMultiplier must run between two loads.
 */
#include "data/formulas/RoleAbility.h"

#include <algorithm>

#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Numbers.h"

namespace {

/// Gives one barricade, and one more for every few levels of the skill; five at most.
int FreeBarricades(int skillLevel) {
    // With a param1 of 5, skill level 12 gives 12 / 5 + 1 = 3 barricades, and level 30 gives 4 + 1
    // = 5. A param1 below 1 truncates to 0 and would divide by zero, so it leaves just the one.
    const auto& growth = NeededRow<SkillBreakthroughSheet>(static_cast<int>(SkillType::ChristmasGift));
    const int levelsForOne = Truncate(growth.param1);
    return std::min(levelsForOne == 0 ? 0 : skillLevel / levelsForOne, 4) + 1;
}

}  // namespace

void RoleAbility::Load() {
    // Locked skills write nothing below, so without this the values of an earlier hero would
    // remain.
    ResetValue();
    const PlayerData& player = PlayerData::Instance();
    const RoleType hero = player.GetCurRoleType();
    const int level = player.GetRoleLv(hero);
    values.m_RoleHpAbility = CalcUtility::CalculateRoleHpAbilityValue(hero, level);
    values.m_RoleBloodStone = CalcUtility::CalculateRoleGoldAbilityValue(hero, level);

    const auto has = [&](SkillType skill) { return player.IsUnlockSkill(hero, skill); };
    if (has(SkillType::Plunder)) values.m_UnitDieExtraBonus = CalcUtility::CalculateRoleKillExtraBonus();
    if (has(SkillType::Shield)) values.m_OnLevelStartShield = CalcUtility::CalculateRoleShieldAbilityValue();
    if (has(SkillType::StandardProcess)) {
        values.m_TrapBuildPunishReduceMultiplier = CalcUtility::CalculateRoleBuildTrapPunish();
        // Building and upgrading share one number, so a change to the skill's formula affects
        // both.
        values.m_TrapUpgradeCCEconomize = values.m_TrapBuildPunishReduceMultiplier;
    }
    if (has(SkillType::EagleEye)) values.m_HunterEagleEyeAbility = CalcUtility::CalculateRoleEagleEye();
    if (has(SkillType::HarvestOfSoul)) {
        CalcUtility::CalculateHarvestOfSoul(values.m_HaverstOfSoulLaunchValue,
                                            values.m_HaverstOfSoulRecoverValue);
    }
    if (has(SkillType::FindSmallEnemy)) {
        values.m_RandomUnitExtraDamageMultiplier = CalcUtility::CalculateFindSmallUnit();
        // Count stands for no chosen unit type. The share is still stored in values then, but no
        // unit takes more damage.
        if (AllAbility::SmallUnit != UnitType::Count) {
            Globality::AddUnitTypeDM(AllAbility::SmallUnit, values.m_RandomUnitExtraDamageMultiplier);
        }
    } else {
        // Forgets the unit type, so that a choice made for a hero with the skill doesn't outlast a
        // change to one without it.
        AllAbility::SmallUnit = UnitType::Count;
    }
    if (has(SkillType::HamsterMultiThreading)) {
        values.m_HamsterBaseAtkMultiplier = CalcUtility::CalculateHamsterBaseAtkMultiplier();
    }
    if (has(SkillType::ChristmasGift)) {
        values.m_BarricadeFreeBuildCount =
            FreeBarricades(player.GetRoleSkillLv(hero, SkillType::ChristmasGift));
        values.m_BarricadeBuildMultiplier = CalcUtility::CalculateChristmasGift();
    }
}
