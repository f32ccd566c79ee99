/*
 * Holds one value or more for each talent that affects a battle, and sums the talents that raise
 * the same property of the traps. Load replaces the whole set from the table and the player's
 * levels, so it has to run again after a level changes. Until then the values keep what the last
 * load found. A talent that isn't learned leaves its fields at 0, which adds nothing to the sums.
 */
#pragma once

struct TalentValues {
    // Set to 1 by Talent_32, at whatever level; it stays 0 without that talent.
    int MaxCountUltimateCC = 0;
    float m_T1_TrapATKMultiplier = 0.0f;
    float m_T2_TrapReloadMultiplier = 0.0f;
    float m_T4_TrapForceMultiplier = 0.0f;
    float m_T5_SkillCDMultiplier = 0.0f;
    float m_T6_TrapCharacterCostMultiplier = 0.0f;
    float m_T7_TrapBallisticMultiplier = 0.0f;
    float m_T8_TrapComboATKMultiplier = 0.0f;
    float m_T9_ProjectilePenetrationProbability = 0.0f;
    float m_T10_AllBloodStoneBonusMultiplier = 0.0f;
    float m_T11_UltimateCharacterCostMultiplier = 0.0f;
    // Falls as the talent's level rises, unlike most values here. A 0 can also mean that the
    // talent isn't learned, so it can't be read as a price by itself.
    int m_T12_CostBloodStoneReloadSkill = 0;
    float m_T13_TrapATKMultiplier = 0.0f;
    int m_T14_InitalBloodStoneBonus = 0;
    float m_T15_ExtraDamageFrozenMultiplier = 0.0f;
    float m_T16_RecycleTrapPunishReduceMultiplier = 0.0f;
    float m_T17_TrapReloadMultiplier = 0.0f;
    float m_T18_AllSourceUnitExpMultiplier = 0.0f;
    float m_T19_BurnStateDurationMultiplier = 0.0f;
    float m_T20_LightningDizznessProbability = 0.0f;
    float m_T20_LightningDizznessDuration = 0.0f;
    float m_T21_AdjacenyKindTrapReloadMultiplier = 0.0f;
    float m_T22_UniqueKindTrapReloadMultiplier = 0.0f;
    float m_T23_TrapForceMultiplier = 0.0f;
    float m_T24_TrapBuildPunishReduceMultiplier = 0.0f;
    float m_T25_AheadOfTimeWaveBonusMultiplier = 0.0f;
    float m_T26_WaveInterestMultiplier = 0.0f;
    int m_T27_TenKillBloodStoneBonusCount = 0;
    int m_T27_TenKillBloodStoneBonusLaunchLimit = 0;
    float m_T28_MultiKillBonusMultiplier = 0.0f;
    float m_T28_MultiKillJudgeTimeMultiplier = 0.0f;
    float m_T29_OnBuildTrapReloadMultiplier = 0.0f;
    float m_T29_OnBuildTrapBonusReloadDuration = 0.0f;
    int m_T30_AheadStartIgnoreSkillReleaseCount = 0;
    float m_T31_PortalTriggerCoolDown = 0.0f;
    // Falls with the level too; MaxCountUltimateCC tells whether the talent is learned at all.
    int m_T32_KindTrapUltimateCost = 0;
    float m_T33_CornerBloodStoneReloadMultiplier = 0.0f;
    int m_T33_CornerBloodStoneBonusLaunchCount = 0;
    float m_T34_LevelEXPBonusMutiplier = 0.0f;
    float m_T35_ResidueBloodStoneExpBonusMultiplier = 0.0f;
    float m_T35_ResidueBloodStoneExpBonusMax = 0.0f;
    // Shrinks with each level, while the share and the maximum above stay the same.
    int m_T35_ResidueBloodStoneExpBonusLaunchCount = 0;
    int m_T36_BriberyLaunchCount = 0;
    int m_T36_BriberyBaseBloodStoneCout = 0;
    float m_T36_BriberyCostMultiplier = 0.0f;
    float m_T37_TrapATKMultiplier = 0.0f;
    float m_T38_TrapReloadMultiplier = 0.0f;
    float m_T39_TrapForceMultiplier = 0.0f;

    // The three shares are added, not compounded: 0.1, 0.05 and 0.2 give 0.35. A further talent of
    // this kind must be added here, or its value never reaches the sum.
    float TrapATKMultiplier() const {
        return m_T1_TrapATKMultiplier + m_T13_TrapATKMultiplier + m_T37_TrapATKMultiplier;
    }
    float TrapForceMultiplier() const {
        return m_T4_TrapForceMultiplier + m_T23_TrapForceMultiplier + m_T39_TrapForceMultiplier;
    }
    float TrapReloadMultiplier() const {
        return m_T2_TrapReloadMultiplier + m_T38_TrapReloadMultiplier + m_T17_TrapReloadMultiplier;
    }
};

/// What the learned talents add during a battle. The number in a value's name is that of its talent; Talent_3
/// has none, because the portal's drones read its row themselves. Only AllAbility reads these values.
class Talent {
public:
    // One set for the whole program; a load for another state of the player overwrites it.
    static inline TalentValues values;

    /// Reads the talent table and the player's levels.
    static void Load();
    // Load calls this itself, so it is needed separately only to drop the bonuses without loading
    // new ones.
    static void ResetValue() { values = {}; }
};
