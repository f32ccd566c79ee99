#pragma once

#include <string_view>

struct ModeBuffValues {
    int _goldMode_InitalBloodStone = 0;
    int _goldMode_TrapInitalTierAdd = 0;
    int _goldMode_TrapInitalLevelAdd = 0;
    int _goldMode_TrapFinalTier = 0;
    int _goldMode_TrapEquipLimit = 0;
    int _goldMode_InitalRoleHpChange = 0;
    int _goldMode_InitalRoleHpAdd = 0;
    int _challenge_UnlockTrapNum = 0;
    float _goldMode_ResultGoldMultiplier = 0.0f;
    float _goldMode_TrapReloadMultiplier = 0.0f;
    float _goldMode_TrapATKMultiplier = 0.0f;
    float _goldMode_TrapForceMultiplier = 0.0f;
    float _goldMode_TrapRangeMultiplier = 0.0f;
    float _goldMode_UnitDeadMultiplier = 0.0f;
    float _goldMode_TrapUpgradeCostMultiplier = 0.0f;
    float _goldMode_TrapBuildCostMultiplier = 0.0f;
    float _goldMode_UnitExpMultiplier = 0.0f;
    float _goldMode_TrapBarricadeHpMultiplier = 0.0f;
    float _challenge_TrapBuyCostMultiplier = 0.0f;
    float _goldMode_UnitSpeedMultiplier = 0.0f;
    float _goldMode_UnitRefreshTimeMultiplier = 0.0f;
    float _goldMode_UnitHpMultiplier = 0.0f;
    float _goldMode_UnitMassMultiplier = 0.0f;
    float _goldMode_UnitAtkSpeedMultiplier = 0.0f;
    float _goldMode_UnitAtkMultiplier = 0.0f;
    float _goldMode_UnitHpAddPerSecond = 0.0f;
    float _goldMode_UnitNumMultiplier = 0.0f;
    float _goldMode_MissionDfMultiplier = 0.0f;
    float _goldMode_UnitDamageResistanceMultiplier = 0.0f;
    float _goldMode_RoleSkillCdMultiplier = 0.0f;
    float _goldMode_TrapLevelMultiplier = 0.0f;
    float _goldMode_InitalBloodStoneMultiplier = 0.0f;
    float _goldMode_InitalRoleHpMultiplier = 0.0f;
};

/// What the buffs drawn for a dungeon or an endless run add during its battles. They stay until the menu
/// clears them. Only AllAbility reads them.
class ModeBuff {
public:
    static inline ModeBuffValues values;

    /// Adds to the value of that name, as buff rows give it; false when there is none.
    static bool Add(std::string_view name, float amount);
    static void ResetValue() { values = {}; }
};

template <class Visitor>
void Describe(Visitor& visitor, ModeBuffValues& values) {
    visitor("_goldMode_InitalBloodStone", values._goldMode_InitalBloodStone);
    visitor("_goldMode_TrapInitalTierAdd", values._goldMode_TrapInitalTierAdd);
    visitor("_goldMode_TrapInitalLevelAdd", values._goldMode_TrapInitalLevelAdd);
    visitor("_goldMode_TrapFinalTier", values._goldMode_TrapFinalTier);
    visitor("_goldMode_TrapEquipLimit", values._goldMode_TrapEquipLimit);
    visitor("_goldMode_InitalRoleHpChange", values._goldMode_InitalRoleHpChange);
    visitor("_goldMode_InitalRoleHpAdd", values._goldMode_InitalRoleHpAdd);
    visitor("_challenge_UnlockTrapNum", values._challenge_UnlockTrapNum);
    visitor("_goldMode_ResultGoldMultiplier", values._goldMode_ResultGoldMultiplier);
    visitor("_goldMode_TrapReloadMultiplier", values._goldMode_TrapReloadMultiplier);
    visitor("_goldMode_TrapATKMultiplier", values._goldMode_TrapATKMultiplier);
    visitor("_goldMode_TrapForceMultiplier", values._goldMode_TrapForceMultiplier);
    visitor("_goldMode_TrapRangeMultiplier", values._goldMode_TrapRangeMultiplier);
    visitor("_goldMode_UnitDeadMultiplier", values._goldMode_UnitDeadMultiplier);
    visitor("_goldMode_TrapUpgradeCostMultiplier", values._goldMode_TrapUpgradeCostMultiplier);
    visitor("_goldMode_TrapBuildCostMultiplier", values._goldMode_TrapBuildCostMultiplier);
    visitor("_goldMode_UnitExpMultiplier", values._goldMode_UnitExpMultiplier);
    visitor("_goldMode_TrapBarricadeHpMultiplier", values._goldMode_TrapBarricadeHpMultiplier);
    visitor("_challenge_TrapBuyCostMultiplier", values._challenge_TrapBuyCostMultiplier);
    visitor("_goldMode_UnitSpeedMultiplier", values._goldMode_UnitSpeedMultiplier);
    visitor("_goldMode_UnitRefreshTimeMultiplier", values._goldMode_UnitRefreshTimeMultiplier);
    visitor("_goldMode_UnitHpMultiplier", values._goldMode_UnitHpMultiplier);
    visitor("_goldMode_UnitMassMultiplier", values._goldMode_UnitMassMultiplier);
    visitor("_goldMode_UnitAtkSpeedMultiplier", values._goldMode_UnitAtkSpeedMultiplier);
    visitor("_goldMode_UnitAtkMultiplier", values._goldMode_UnitAtkMultiplier);
    visitor("_goldMode_UnitHpAddPerSecond", values._goldMode_UnitHpAddPerSecond);
    visitor("_goldMode_UnitNumMultiplier", values._goldMode_UnitNumMultiplier);
    visitor("_goldMode_MissionDfMultiplier", values._goldMode_MissionDfMultiplier);
    visitor("_goldMode_UnitDamageResistanceMultiplier", values._goldMode_UnitDamageResistanceMultiplier);
    visitor("_goldMode_RoleSkillCdMultiplier", values._goldMode_RoleSkillCdMultiplier);
    visitor("_goldMode_TrapLevelMultiplier", values._goldMode_TrapLevelMultiplier);
    visitor("_goldMode_InitalBloodStoneMultiplier", values._goldMode_InitalBloodStoneMultiplier);
    visitor("_goldMode_InitalRoleHpMultiplier", values._goldMode_InitalRoleHpMultiplier);
}
