/*
 * Collects the effects of drawn buffs in one shared set of sums, which table rows address by field
 * name. AddBuff takes a row, adds its amount to the named field and remembers the row in the list
 * of its mode. Sums and lists grow together and are emptied together by Reset. Both modes write
 * into the same values, so buffs of one mode remain in force beside those of the other until then.
 */
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Describe.h"

// Declaring the rows is enough here, because this header only refers to them and points at them.
struct ChallengeBuff;
struct ModeBuffSheet;

// The field names are the keys that the tables use in their func column. Renaming a field, even to
// mend its spelling, cuts off the rows that name it.
struct ModeBuffValues {
    int _goldMode_InitalBloodStone = 0;
    int _goldMode_TrapInitalTierAdd = 0;
    int _goldMode_TrapInitalLevelAdd = 0;
    int _goldMode_TrapFinalTier = 0;
    int _goldMode_TrapEquipLimit = 0;
    int _goldMode_InitalRoleHpChange = 0;
    int _goldMode_InitalRoleHpAdd = 0;
    int _challenge_UnlockTrapNum = 0;
    // Shares start at 0 and are summed, not compounded: buffs of 0.1 and 0.2 leave 0.3.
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
    // Shares its beginning with the whole number _goldMode_InitalBloodStone. Names are compared in
    // full, so a row reaches just one of the two.
    float _goldMode_InitalBloodStoneMultiplier = 0.0f;
    float _goldMode_InitalRoleHpMultiplier = 0.0f;

    // Add sees only the fields listed here. A new value has to be entered as well, or rows that
    // name it are logged as unknown.
    FIELDS(ModeBuffValues, _goldMode_InitalBloodStone, _goldMode_TrapInitalTierAdd,
           _goldMode_TrapInitalLevelAdd, _goldMode_TrapFinalTier, _goldMode_TrapEquipLimit,
           _goldMode_InitalRoleHpChange, _goldMode_InitalRoleHpAdd, _challenge_UnlockTrapNum,
           _goldMode_ResultGoldMultiplier, _goldMode_TrapReloadMultiplier, _goldMode_TrapATKMultiplier,
           _goldMode_TrapForceMultiplier, _goldMode_TrapRangeMultiplier, _goldMode_UnitDeadMultiplier,
           _goldMode_TrapUpgradeCostMultiplier, _goldMode_TrapBuildCostMultiplier,
           _goldMode_UnitExpMultiplier, _goldMode_TrapBarricadeHpMultiplier, _challenge_TrapBuyCostMultiplier,
           _goldMode_UnitSpeedMultiplier, _goldMode_UnitRefreshTimeMultiplier, _goldMode_UnitHpMultiplier,
           _goldMode_UnitMassMultiplier, _goldMode_UnitAtkSpeedMultiplier, _goldMode_UnitAtkMultiplier,
           _goldMode_UnitHpAddPerSecond, _goldMode_UnitNumMultiplier, _goldMode_MissionDfMultiplier,
           _goldMode_UnitDamageResistanceMultiplier, _goldMode_RoleSkillCdMultiplier,
           _goldMode_TrapLevelMultiplier, _goldMode_InitalBloodStoneMultiplier,
           _goldMode_InitalRoleHpMultiplier);
};

/// What the buffs drawn for a dungeon or an endless challenge add during its battles. They stay until the
/// menu clears them. Only AllAbility reads them.
class ModeBuff {
public:
    /// Adds to the value that the row names.
    static void AddBuff(const ModeBuffSheet& row);
    static void AddBuff(const ChallengeBuff& row);
    /// Adds to the value of that name; returns false when there is none.
    static bool Add(std::string_view name, float amount);
    // Call it before the rows that the lists point to are unloaded or moved.
    static void Reset();

    static inline ModeBuffValues values;
    static inline std::vector<const ModeBuffSheet*> goldModeBuffs;  // in the order drawn
    // Also in the order drawn; the same row appears twice when it is added twice.
    static inline std::vector<const ChallengeBuff*> challengeModeBuffs;
};
