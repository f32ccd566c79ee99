/*
 * Turns the player's talent levels into the bonuses of a battle. Load clears the values, walks the
 * talent table and hands each learned row, with its capped level, to Apply. Apply looks the talent
 * up in two lists for those that set a single value, then calls ApplySeveral for those that set
 * more. A talent belongs in just one of these three places; one that is in none changes nothing.
 * Values are assigned, not added, and each talent has fields of its own, so the order of the rows
 * doesn't matter.
 */
#include "data/formulas/Talent.h"

#include <algorithm>
#include <utility>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/FirstRow.h"
#include "data/tables/TalentSheets.h"
#include "engine/base/Numbers.h"

namespace {

/// The row of a learned talent, with its values at the level that the player has.
struct Learned {
    // Refers to the table's row without copying it, so a Learned is only good while the table
    // stays loaded.
    const TabulonGenerated::Talent& row;
    int steps;  // levels above the first

    // The first level gives arg1 alone. With 0.1 and 0.05, level 3 has two steps and gives 0.1 +
    // 0.05 * 2 = 0.2.
    float Rising() const { return row.arg1 + row.arg2 * static_cast<float>(steps); }
    float Falling() const { return row.arg1 - row.arg2 * static_cast<float>(steps); }
    // Both numbers are truncated before the multiplication, so fractions never add up over the
    // levels: 2 and 1.5 give 2 + 1 * 2 = 4 after two steps, not 5.
    int WholeRising() const { return Truncate(row.arg1) + Truncate(row.arg2) * steps; }
    int WholeFalling() const { return Truncate(row.arg1) - Truncate(row.arg2) * steps; }
    // Only the first entry of arg3 counts, and an empty list reads as 0, so callers needn't check
    // it.
    float Third() const { return row.arg3.empty() ? 0.0f : row.arg3.front(); }
};

/// The talents that give one value, a share that rises with their level.
constexpr std::pair<TalentType, float TalentValues::*> RisingShares[] = {
    {TalentType::Talent_1, &TalentValues::m_T1_TrapATKMultiplier},
    {TalentType::Talent_2, &TalentValues::m_T2_TrapReloadMultiplier},
    {TalentType::Talent_4, &TalentValues::m_T4_TrapForceMultiplier},
    {TalentType::Talent_5, &TalentValues::m_T5_SkillCDMultiplier},
    {TalentType::Talent_6, &TalentValues::m_T6_TrapCharacterCostMultiplier},
    {TalentType::Talent_7, &TalentValues::m_T7_TrapBallisticMultiplier},
    {TalentType::Talent_8, &TalentValues::m_T8_TrapComboATKMultiplier},
    {TalentType::Talent_9, &TalentValues::m_T9_ProjectilePenetrationProbability},
    {TalentType::Talent_10, &TalentValues::m_T10_AllBloodStoneBonusMultiplier},
    {TalentType::Talent_11, &TalentValues::m_T11_UltimateCharacterCostMultiplier},
    {TalentType::Talent_13, &TalentValues::m_T13_TrapATKMultiplier},
    {TalentType::Talent_15, &TalentValues::m_T15_ExtraDamageFrozenMultiplier},
    {TalentType::Talent_16, &TalentValues::m_T16_RecycleTrapPunishReduceMultiplier},
    {TalentType::Talent_17, &TalentValues::m_T17_TrapReloadMultiplier},
    {TalentType::Talent_18, &TalentValues::m_T18_AllSourceUnitExpMultiplier},
    {TalentType::Talent_19, &TalentValues::m_T19_BurnStateDurationMultiplier},
    {TalentType::Talent_21, &TalentValues::m_T21_AdjacenyKindTrapReloadMultiplier},
    {TalentType::Talent_22, &TalentValues::m_T22_UniqueKindTrapReloadMultiplier},
    {TalentType::Talent_23, &TalentValues::m_T23_TrapForceMultiplier},
    {TalentType::Talent_24, &TalentValues::m_T24_TrapBuildPunishReduceMultiplier},
    {TalentType::Talent_25, &TalentValues::m_T25_AheadOfTimeWaveBonusMultiplier},
    {TalentType::Talent_26, &TalentValues::m_T26_WaveInterestMultiplier},
    {TalentType::Talent_31, &TalentValues::m_T31_PortalTriggerCoolDown},
    {TalentType::Talent_34, &TalentValues::m_T34_LevelEXPBonusMutiplier},
    {TalentType::Talent_37, &TalentValues::m_T37_TrapATKMultiplier},
    {TalentType::Talent_38, &TalentValues::m_T38_TrapReloadMultiplier},
    {TalentType::Talent_39, &TalentValues::m_T39_TrapForceMultiplier},
};

/// The talents that give one whole number.
struct WholeNumber {
    TalentType type;
    int TalentValues::*value;
    // The formula for the level, picked per talent because some numbers grow and others, such as
    // costs, shrink.
    int (Learned::*atLevel)() const;
};
constexpr WholeNumber WholeNumbers[] = {
    {TalentType::Talent_12, &TalentValues::m_T12_CostBloodStoneReloadSkill, &Learned::WholeFalling},
    {TalentType::Talent_14, &TalentValues::m_T14_InitalBloodStoneBonus, &Learned::WholeRising},
    {TalentType::Talent_30, &TalentValues::m_T30_AheadStartIgnoreSkillReleaseCount, &Learned::WholeRising},
};

/// Applies the talents that give more than one value.
void ApplySeveral(TalentType type, const Learned& talent, TalentValues& values) {
    switch (type) {
        case TalentType::Talent_20:
            values.m_T20_LightningDizznessProbability = talent.Rising();
            // The duration is the same at each level; only the probability rises.
            values.m_T20_LightningDizznessDuration = talent.row.arg4;
            break;
        case TalentType::Talent_27:
            values.m_T27_TenKillBloodStoneBonusCount = talent.WholeRising();
            // Stays fixed while the bonus count above it rises with the level.
            values.m_T27_TenKillBloodStoneBonusLaunchLimit = Truncate(talent.Third());
            break;
        case TalentType::Talent_28:
            values.m_T28_MultiKillBonusMultiplier = talent.Rising();
            values.m_T28_MultiKillJudgeTimeMultiplier = talent.Third();
            break;
        case TalentType::Talent_29:
            values.m_T29_OnBuildTrapReloadMultiplier = talent.Rising();
            values.m_T29_OnBuildTrapBonusReloadDuration = talent.Third();
            break;
        case TalentType::Talent_32:
            values.m_T32_KindTrapUltimateCost = talent.WholeFalling();
            // Not from the table: learning the talent at any level sets this to 1, while further
            // levels only lower the cost.
            values.MaxCountUltimateCC = 1;
            break;
        case TalentType::Talent_33:
            values.m_T33_CornerBloodStoneReloadMultiplier = talent.Rising();
            // The start comes from arg3 and the growth from arg4: 2 and 1 give 2 + 1 * 2 = 4 at
            // level 3.
            values.m_T33_CornerBloodStoneBonusLaunchCount =
                Truncate(talent.Third()) + Truncate(talent.row.arg4) * talent.steps;
            break;
        case TalentType::Talent_35:
            // The columns play other parts here. The share is arg2 and doesn't change with the
            // level; arg1 is the count at the first level, and arg3 is what each further level
            // takes off. With 10 and 2, level 4 gives 10 - 2 * 3 = 4.
            values.m_T35_ResidueBloodStoneExpBonusMultiplier = talent.row.arg2;
            values.m_T35_ResidueBloodStoneExpBonusLaunchCount =
                Truncate(talent.row.arg1) - Truncate(talent.Third()) * talent.steps;
            values.m_T35_ResidueBloodStoneExpBonusMax = talent.row.arg4;
            break;
        case TalentType::Talent_36:
            values.m_T36_BriberyLaunchCount = Truncate(talent.Third());
            values.m_T36_BriberyBaseBloodStoneCout = Truncate(talent.row.arg4);
            // Of the three values, only this one depends on the level, and it falls.
            values.m_T36_BriberyCostMultiplier = talent.Falling();
            break;
        default:  // also Talent_3: the portal's drones read its row themselves
            break;
    }
}

void Apply(TalentType type, const Learned& talent, TalentValues& values) {
    // Both lists are searched to the end for every talent, which is cheap enough at their size and
    // needs no order among the entries.
    for (const auto& [known, value] : RisingShares) {
        if (known == type) values.*value = talent.Rising();
    }
    for (const auto& [known, value, atLevel] : WholeNumbers) {
        if (known == type) values.*value = (talent.*atLevel)();
    }
    ApplySeveral(type, talent, values);
}

}  // namespace

void Talent::Load() {
    ResetValue();
    for (const TabulonGenerated::Talent& row :
         DataManager::Instance().GetRowDataList<TabulonGenerated::Talent>()) {
        // The type is the row's distance from the first talent row, so row ids must follow the
        // order of TalentType without gaps of their own.
        const auto type = static_cast<TalentType>(row.id - FirstRow::Talent);
        const int level = PlayerData::Instance().GetTalentLv(type);
        // An unlearned talent has to be skipped: at level 0 it would have -1 steps and still give
        // arg1 - arg2.
        if (level < 1) continue;
        // A negative limit means none, and a limit of 0 is treated as 1. With a limit of 5, a
        // saved level of 7 counts as 5 and gives 4 steps.
        const int highest = row.levelLimit < 0 ? level : std::max(row.levelLimit, 1);
        Apply(type, {row, std::min(level, highest) - 1}, values);
    }
}
