#include "data/formulas/Talent.h"

#include <algorithm>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TalentSheets.h"
#include "engine/base/Numbers.h"

namespace {

/// The row of a learned talent, with its values at the level that the player has.
struct Learned {
    const TabulonGenerated::Talent& row;
    int steps;  // levels above the first

    float Rising() const { return row.arg1 + row.arg2 * static_cast<float>(steps); }
    float Falling() const { return row.arg1 - row.arg2 * static_cast<float>(steps); }
    int WholeRising() const { return Truncate(row.arg1) + Truncate(row.arg2) * steps; }
    int WholeFalling() const { return Truncate(row.arg1) - Truncate(row.arg2) * steps; }
    float Third() const { return row.arg3.empty() ? 0.0f : row.arg3.front(); }
};

void Apply(TalentType type, const Learned& talent, TalentValues& values) {
    switch (type) {
        case TalentType::Talent_1:
            values.m_T1_TrapATKMultiplier = talent.Rising();
            break;
        case TalentType::Talent_2:
            values.m_T2_TrapReloadMultiplier = talent.Rising();
            break;
        case TalentType::Talent_3:
            break;  // the portal's drones read this row themselves
        case TalentType::Talent_4:
            values.m_T4_TrapForceMultiplier = talent.Rising();
            break;
        case TalentType::Talent_5:
            values.m_T5_SkillCDMultiplier = talent.Rising();
            break;
        case TalentType::Talent_6:
            values.m_T6_TrapCharacterCostMultiplier = talent.Rising();
            break;
        case TalentType::Talent_7:
            values.m_T7_TrapBallisticMultiplier = talent.Rising();
            break;
        case TalentType::Talent_8:
            values.m_T8_TrapComboATKMultiplier = talent.Rising();
            break;
        case TalentType::Talent_9:
            values.m_T9_ProjectilePenetrationProbability = talent.Rising();
            break;
        case TalentType::Talent_10:
            values.m_T10_AllBloodStoneBonusMultiplier = talent.Rising();
            break;
        case TalentType::Talent_11:
            values.m_T11_UltimateCharacterCostMultiplier = talent.Rising();
            break;
        case TalentType::Talent_12:
            values.m_T12_CostBloodStoneReloadSkill = talent.WholeFalling();
            break;
        case TalentType::Talent_13:
            values.m_T13_TrapATKMultiplier = talent.Rising();
            break;
        case TalentType::Talent_14:
            values.m_T14_InitalBloodStoneBonus = talent.WholeRising();
            break;
        case TalentType::Talent_15:
            values.m_T15_ExtraDamageFrozenMultiplier = talent.Rising();
            break;
        case TalentType::Talent_16:
            values.m_T16_RecycleTrapPunishReduceMultiplier = talent.Rising();
            break;
        case TalentType::Talent_17:
            values.m_T17_TrapReloadMultiplier = talent.Rising();
            break;
        case TalentType::Talent_18:
            values.m_T18_AllSourceUnitExpMultiplier = talent.Rising();
            break;
        case TalentType::Talent_19:
            values.m_T19_BurnStateDurationMultiplier = talent.Rising();
            break;
        case TalentType::Talent_20:
            values.m_T20_LightningDizznessProbability = talent.Rising();
            values.m_T20_LightningDizznessDuration = talent.row.arg4;
            break;
        case TalentType::Talent_21:
            values.m_T21_AdjacenyKindTrapReloadMultiplier = talent.Rising();
            break;
        case TalentType::Talent_22:
            values.m_T22_UniqueKindTrapReloadMultiplier = talent.Rising();
            break;
        case TalentType::Talent_23:
            values.m_T23_TrapForceMultiplier = talent.Rising();
            break;
        case TalentType::Talent_24:
            values.m_T24_TrapBuildPunishReduceMultiplier = talent.Rising();
            break;
        case TalentType::Talent_25:
            values.m_T25_AheadOfTimeWaveBonusMultiplier = talent.Rising();
            break;
        case TalentType::Talent_26:
            values.m_T26_WaveInterestMultiplier = talent.Rising();
            break;
        case TalentType::Talent_27:
            values.m_T27_TenKillBloodStoneBonusCount = talent.WholeRising();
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
        case TalentType::Talent_30:
            values.m_T30_AheadStartIgnoreSkillReleaseCount = talent.WholeRising();
            break;
        case TalentType::Talent_31:
            values.m_T31_PortalTriggerCoolDown = talent.Rising();
            break;
        case TalentType::Talent_32:
            values.m_T32_KindTrapUltimateCost = talent.WholeFalling();
            values.MaxCountUltimateCC = 1;
            break;
        case TalentType::Talent_33:
            values.m_T33_CornerBloodStoneReloadMultiplier = talent.Rising();
            values.m_T33_CornerBloodStoneBonusLaunchCount =
                Truncate(talent.Third()) + Truncate(talent.row.arg4) * talent.steps;
            break;
        case TalentType::Talent_34:
            values.m_T34_LevelEXPBonusMutiplier = talent.Rising();
            break;
        case TalentType::Talent_35:
            values.m_T35_ResidueBloodStoneExpBonusMultiplier = talent.row.arg2;
            values.m_T35_ResidueBloodStoneExpBonusLaunchCount =
                Truncate(talent.row.arg1) - Truncate(talent.Third()) * talent.steps;
            values.m_T35_ResidueBloodStoneExpBonusMax = talent.row.arg4;
            break;
        case TalentType::Talent_36:
            values.m_T36_BriberyLaunchCount = Truncate(talent.Third());
            values.m_T36_BriberyBaseBloodStoneCout = Truncate(talent.row.arg4);
            values.m_T36_BriberyCostMultiplier = talent.Falling();
            break;
        case TalentType::Talent_37:
            values.m_T37_TrapATKMultiplier = talent.Rising();
            break;
        case TalentType::Talent_38:
            values.m_T38_TrapReloadMultiplier = talent.Rising();
            break;
        case TalentType::Talent_39:
            values.m_T39_TrapForceMultiplier = talent.Rising();
            break;
        case TalentType::Count:
            break;
    }
}

}  // namespace

void Talent::Load() {
    ResetValue();
    for (const TabulonGenerated::Talent& row :
         DataManager::Instance().GetRowDataList<TabulonGenerated::Talent>()) {
        const auto type = static_cast<TalentType>(row.id - 8001);
        const int level = PlayerData::Instance().GetTalentLv(type);
        if (level < 1) continue;
        const int highest = row.levelLimit < 0 ? level : std::max(row.levelLimit, 1);
        Apply(type, {row, std::min(level, highest) - 1}, values);
    }
}
