#pragma once

#include <cstdint>
#include <vector>

#include "data/GameTypes.h"
#include "data/formulas/EquipmentAbility.h"
#include "data/formulas/Globality.h"
#include "data/formulas/ModeBuff.h"
#include "data/formulas/RoleAbility.h"
#include "data/formulas/Talent.h"
#include "data/formulas/VideoBuff.h"

/// Everything that changes the numbers of the running battle: the sum of what talents, the hero, the
/// equipment, the drawn buffs and the blessings add. Rules read these numbers here and nowhere else. A
/// "multiplier" is added to 1 before it multiplies.
class AllAbility {
public:
    /// Is called at the start of a battle.
    static void Load();
    /// Is called at the end of a battle. Drawn buffs and blessings stay.
    static void Reset();

    // The home portal, and what the player begins with
    static int BloodStone() {
        return RoleAbility::values.m_RoleBloodStone + Talent::values.m_T14_InitalBloodStoneBonus +
               ModeBuff::values._goldMode_InitalBloodStone;
    }
    static float BloodStoneMultiplier();
    static int Heart();
    static int RoleShield() { return RoleAbility::values.m_OnLevelStartShield; }
    static float PortalTriggerCoolDown() { return Talent::values.m_T31_PortalTriggerCoolDown; }
    static int HaverstOfSoulLaunchValue() { return RoleAbility::values.m_HaverstOfSoulLaunchValue; }
    static int HaverstOfSoulRecoverValue() { return RoleAbility::values.m_HaverstOfSoulRecoverValue; }
    static std::int64_t BriberyLaunchCount() { return Talent::values.m_T36_BriberyLaunchCount; }
    static int BriberyBaseBloodStoneCount() { return Talent::values.m_T36_BriberyBaseBloodStoneCout; }
    static float BriberyCostMultiplier() { return Talent::values.m_T36_BriberyCostMultiplier; }

    // Blood stones and experience earned during the battle
    static int KillUnitExtraBonus() { return RoleAbility::values.m_UnitDieExtraBonus; }
    static float AllBloodStoneBonusMultiplier() { return Talent::values.m_T10_AllBloodStoneBonusMultiplier; }
    static float AheadOfTimeWaveBonusMultiplier() {
        return Talent::values.m_T25_AheadOfTimeWaveBonusMultiplier;
    }
    static float WaveInterestMultiplier() { return Talent::values.m_T26_WaveInterestMultiplier; }
    static int TenKillBloodStoneBonusLaunchLimit() {
        return Talent::values.m_T27_TenKillBloodStoneBonusLaunchLimit;
    }
    static int TenKillBloodStoneBonusCount() { return Talent::values.m_T27_TenKillBloodStoneBonusCount; }
    static float MultiKillBonusMultiplier() { return Talent::values.m_T28_MultiKillBonusMultiplier; }
    static float MultiKillJudgeTimeMultiplier() { return Talent::values.m_T28_MultiKillJudgeTimeMultiplier; }
    static float LevelEXPBonusMutiplier() { return Talent::values.m_T34_LevelEXPBonusMutiplier; }
    static float ResidueBloodStoneExpBonusMultiplier() {
        return Talent::values.m_T35_ResidueBloodStoneExpBonusMultiplier;
    }
    static std::int64_t ResidueBloodStoneExpBonusLaunchCount() {
        return Talent::values.m_T35_ResidueBloodStoneExpBonusLaunchCount;
    }
    static float ResidueBloodStoneExpBonusMax() { return Talent::values.m_T35_ResidueBloodStoneExpBonusMax; }
    static float GoldModeResultGoldMultiplier() { return ModeBuff::values._goldMode_ResultGoldMultiplier; }
    static float ResultGoldMultiplier() { return VideoBuff::_videoBuff_ResultGoldMultiplier; }

    // Prices of traps and traits
    static float TrapBuildPunishReduceMultiplier() {
        return RoleAbility::values.m_TrapBuildPunishReduceMultiplier +
               Talent::values.m_T24_TrapBuildPunishReduceMultiplier;
    }
    static float TrapBuildCostMultiplier() {
        return ModeBuff::values._goldMode_TrapBuildCostMultiplier +
               VideoBuff::_videoBuff_TrapBuildCostMultiplier;
    }
    static float TrapUpgradeCCEconomizeMultiplier() {
        return RoleAbility::values.m_TrapUpgradeCCEconomize +
               Talent::values.m_T6_TrapCharacterCostMultiplier +
               ModeBuff::values._goldMode_TrapUpgradeCostMultiplier;
    }
    static float UltimateCharacterCostMultiplier() {
        return Talent::values.m_T11_UltimateCharacterCostMultiplier;
    }
    static int KindTrapUltimateCost() { return Talent::values.m_T32_KindTrapUltimateCost; }
    static int MaxCountUltimateCC() {
        return Talent::values.MaxCountUltimateCC + ModeBuff::values._goldMode_TrapFinalTier + 1;
    }
    static float RecycleTrapPunishReduceMultiplier() {
        return Talent::values.m_T16_RecycleTrapPunishReduceMultiplier;
    }
    static float BarricadeBuildMultiplier() { return RoleAbility::values.m_BarricadeBuildMultiplier; }
    static float ChallengeTrapBuyCostMultiplier() {
        return ModeBuff::values._challenge_TrapBuyCostMultiplier;
    }
    static int ChallengeUnlockTrapPos() { return ModeBuff::values._challenge_UnlockTrapNum; }

    // Traps
    static float TrapATKMultiplier() {
        return Talent::values.TrapATKMultiplier() + ModeBuff::values._goldMode_TrapATKMultiplier +
               VideoBuff::_videoBuff_TrapATKMultiplier + EquipmentAbility::values.m_TrapAtkMultiplier;
    }
    static float TrapForceMultiplier() {
        return Talent::values.TrapForceMultiplier() + ModeBuff::values._goldMode_TrapForceMultiplier;
    }
    static float TrapReloadMultiplier() {
        return Talent::values.TrapReloadMultiplier() + ModeBuff::values._goldMode_TrapReloadMultiplier +
               EquipmentAbility::values.m_TrapReloadMultiplier;
    }
    static float TrapBallisticMultplier() {
        return Talent::values.m_T7_TrapBallisticMultiplier + ModeBuff::values._goldMode_TrapRangeMultiplier;
    }
    static float TrapComboATKMultiplier() { return Talent::values.m_T8_TrapComboATKMultiplier; }
    static float EagleEyeProb() { return RoleAbility::values.m_HunterEagleEyeAbility; }
    static float ProjectilePenetrationProbability() {
        return Talent::values.m_T9_ProjectilePenetrationProbability;
    }
    static float FrozenExtraDamageMultiplier() { return Talent::values.m_T15_ExtraDamageFrozenMultiplier; }
    static float BurnStateDurationMultiplier() { return Talent::values.m_T19_BurnStateDurationMultiplier; }
    static float LightningDizznessProbability() { return Talent::values.m_T20_LightningDizznessProbability; }
    static float LightningDizznessDuration() { return Talent::values.m_T20_LightningDizznessDuration; }
    static float AdjacenyKindTrapReloadMultiplier() {
        return Talent::values.m_T21_AdjacenyKindTrapReloadMultiplier;
    }
    static float UniqueKindTrapReloadMultiplier() {
        return Talent::values.m_T22_UniqueKindTrapReloadMultiplier;
    }
    static float OnBuildTrapReloadMultiplier() { return Talent::values.m_T29_OnBuildTrapReloadMultiplier; }
    static float OnBuildTrapBonusReloadDuration() {
        return Talent::values.m_T29_OnBuildTrapBonusReloadDuration;
    }
    static float CornerBloodStoneReloadMultiplier() {
        return Talent::values.m_T33_CornerBloodStoneReloadMultiplier;
    }
    static std::int64_t CornerBloodStoneBonusLaunchCount() {
        return Talent::values.m_T33_CornerBloodStoneBonusLaunchCount;
    }
    static int TrapInitalTierAdd() { return ModeBuff::values._goldMode_TrapInitalTierAdd; }
    static int TrapInitalLevelAdd() { return ModeBuff::values._goldMode_TrapInitalLevelAdd; }
    static float TrapLevelMultiplier() { return ModeBuff::values._goldMode_TrapLevelMultiplier; }
    static int TrapEquipLimit() { return ModeBuff::values._goldMode_TrapEquipLimit; }
    static float TrapBarricadeHpMultiplier() { return ModeBuff::values._goldMode_TrapBarricadeHpMultiplier; }

    // Hero skills
    static float SkillCDMultiplier() {
        return (1.0f - Talent::values.m_T5_SkillCDMultiplier) *
               (1.0f - ModeBuff::values._goldMode_RoleSkillCdMultiplier) *
               (1.0f - VideoBuff::_videoBuff_RoleSkillCdMultiplier);
    }
    static int TalentCostBloodStoneReloadRoleSkill() {
        return Talent::values.m_T12_CostBloodStoneReloadSkill;
    }
    static int AheadStartIgnoreSkillReleaseCount() {
        return Talent::values.m_T30_AheadStartIgnoreSkillReleaseCount;
    }

    // Units
    static float UnitHpMultiplier() { return ModeBuff::values._goldMode_UnitHpMultiplier; }
    static float UnitATKMultiplier() { return ModeBuff::values._goldMode_UnitAtkMultiplier; }
    static float UnitMassMultiplier() { return ModeBuff::values._goldMode_UnitMassMultiplier; }
    static float UnitEXPMultiplier() {
        return Talent::values.m_T18_AllSourceUnitExpMultiplier + ModeBuff::values._goldMode_UnitExpMultiplier;
    }
    static float AllSourceUnitEXPMultiplier() { return Talent::values.m_T18_AllSourceUnitExpMultiplier; }
    static float UnitAtkSpeedMultiplier() { return ModeBuff::values._goldMode_UnitAtkSpeedMultiplier; }
    static float UnitDeadMultiplier() { return ModeBuff::values._goldMode_UnitDeadMultiplier; }
    static float UnitSpeedMultiplier() { return ModeBuff::values._goldMode_UnitSpeedMultiplier; }
    static float UnitRefreshTimeMultiplier() { return ModeBuff::values._goldMode_UnitRefreshTimeMultiplier; }
    static float UnitHpAddPerSecond() { return ModeBuff::values._goldMode_UnitHpAddPerSecond; }
    static float UnitDamageResistanceMultiplier() {
        return ModeBuff::values._goldMode_UnitDamageResistanceMultiplier;
    }
    static float UnitNumMultiplier() { return ModeBuff::values._goldMode_UnitNumMultiplier; }
    static float MissionDfMultiplier() { return ModeBuff::values._goldMode_MissionDfMultiplier; }

    /// Gives the whole discount on the traits of one trap.
    static float GetTrapUpgradeCCEconomizeMultiplier(TrapType trap) {
        return TrapUpgradeCCEconomizeMultiplier() + Globality::GetTrapUpgradeCharacter(trap);
    }

    /// Draws the kind of unit that a hero's passive skill singles out, and moves the damage bonus to it. An
    /// empty list keeps the old kind.
    static void GenRamdomSmallUnit(const std::vector<int>& unitRows);
    static void GenRamdomSmallUnit(const std::vector<UnitType>& units);

    static inline UnitType SmallUnit = UnitType::Count;
    static inline int BarricadeFreeSurplusCount = 0;  // barricades that still cost nothing

private:
    static void HandOutFreeBarricades();
};
