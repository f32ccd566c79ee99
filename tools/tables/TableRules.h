/*
 * Constant rules about the game's tables, kept as plain data: references between sheets, files
 * that must exist, sheets with matching keys, lists of equal length, value ranges and rows needed
 * by number. Nothing here runs; a rule takes effect when a checker walks these arrays. Sheets and
 * columns are named by text, so the compiler can't notice a misspelled one. The size of each array
 * comes from its entries, so a rule is added or removed by editing one line.
 */
#pragma once

#include <array>
#include <limits>
#include <string_view>

// What must be true in the tables. A new column that refers to another sheet gets a line here.

/// Every number in the column must be the key of a row in the other sheet; 0 and below mean none.
struct ReferenceRule {
    // The sheet is part of the rule because the same column can point to different places:
    // ThreeStarRewards refers to ShopSheet in CardModeLevels and GoldModeLevels, but to
    // RewardSheet in Levels.
    std::string_view sheet;
    std::string_view column;
    // May be the sheet itself, as with Need in Levels, which names another row of Levels.
    std::string_view target;
};

// Sorted by sheet and then by column, with capitals before small letters, which makes a duplicate
// easy to spot. As an example, a trapId of 5009 in TrapCharacter needs a row 5009 in TrapSheet,
// while a trapId of 0 needs nothing.
constexpr auto References = std::to_array<ReferenceRule>({
    {"AFKGains", "desc", "RewardSheet"},
    {"BattlePassSeason", "frameRewardId", "HeadFrame"},
    {"BattlePassSeason", "highPayId", "ShopSheet"},
    {"BattlePassSeason", "normalPayId", "ShopSheet"},
    {"BattlePassSeason", "trapRewardId", "TrapSheet"},
    {"CardModeLevels", "ThreeStarRewards", "ShopSheet"},
    {"CardModeLevels", "ex_BossReward", "RewardSheet"},
    {"CardModeLevels", "ex_swapReward", "RewardSheet"},
    {"ChallengeModeSheet", "Chapter", "Chapter"},
    {"CollectChapterStars", "chapterId", "Chapter"},
    {"CollectChapterStars", "chest", "ShopSheet"},
    {"CollectStars", "chest", "ShopSheet"},
    {"CollectStars", "chestKey", "Consumables"},
    {"DecorationSheet", "Deathrattle", "NeutralUnitDeathrattle"},
    {"Equipment", "DestationTrap", "TrapSheet"},
    {"Function", "need", "Levels"},
    {"GameRole", "SkillList", "GameRoleSkills"},
    {"GoldModeLevels", "ThreeStarRewards", "ShopSheet"},
    {"HeadFrame", "bindingLevel", "Levels"},
    {"HeadIcon", "bindingRole", "GameRole"},
    {"Levels", "Chapter", "Chapter"},
    {"Levels", "Need", "Levels"},
    {"Levels", "ThreeStarRewards", "RewardSheet"},
    {"Levels", "firstRewards3", "RewardSheet"},
    {"Levels", "star1", "LevelVictoryConditions"},
    {"Levels", "star2", "LevelVictoryConditions"},
    {"Levels", "star3", "LevelVictoryConditions"},
    {"Levels", "trialTrap", "TrapSheet"},
    {"MissionTasks", "chestKey", "Consumables"},
    {"MissionTasks", "passLevel", "Levels"},
    {"MissionTasks", "rewardChestId", "ShopSheet"},
    {"NeutralUnitDeathrattle", "summonMonsterID", "UnitSheet"},
    {"PushPack", "alternatePack", "PackSheet"},
    {"PushPack", "pack", "PackSheet"},
    {"TrapCharacter", "trapId", "TrapSheet"},
    {"TrapCharacter", "withBuff", "StateSheet"},
    {"TrialChest", "reward1", "RewardSheet"},
    {"TrialChest", "reward2", "RewardSheet"},
    {"TrialChest", "reward3", "RewardSheet"},
    {"TrialChest", "reward4", "RewardSheet"},
    {"UnitSheet", "skill", "UnitSkillSheet"},
    {"UnitSkillSheet", "summonMonsterID", "UnitSheet"},
});

/// The column names a text file in that folder of the content.
struct FileRule {
    std::string_view column;  // in any sheet
    std::string_view folder;
};

// These go by column alone, so a new sheet with a MapFile column is covered without another line.
constexpr auto Files = std::to_array<FileRule>({
    {"CardFile", "MapCell"},
    {"MapFile", "MapData"},
    {"MonsterFile", "WaveData"},
});

/// Two sheets that must have rows with the same keys.
struct TwinRule {
    // The order of the two names carries no meaning, since the rule holds both ways: a row 5030 in
    // TrapSheet needs a row 5030 in TrapUpgradeSheet, and the reverse.
    std::string_view sheet;
    std::string_view twin;
};

constexpr auto Twins = std::to_array<TwinRule>({
    {"GameRoleSkills", "SkillBreakthroughSheet"},
    {"TrapSheet", "TrapUpgradeSheet"},
});

/// Lists in a row that belong together and must have the same length.
struct ParallelRule {
    std::string_view sheet;  // when empty, any sheet that has these columns
    // Seven is the most that one rule can name; an eighth name doesn't compile. A shorter list
    // leaves the other places as empty views, so code that reads the rule has to pass over those.
    std::array<std::string_view, 7> columns;
};

// The first two rules overlap on purpose of coverage: one ties rdTypeList and rdValueKey to
// rdValueList, the other ties them to rdKeyList. A sheet with only one of those two columns is
// still checked, and a sheet with both must have all four lists equally long. For trialTrap, three
// traps need three entries in trapQuality and three in trapLevel.
constexpr auto Parallels = std::to_array<ParallelRule>({
    {"", {"rdTypeList", "rdValueKey", "rdValueList"}},
    {"", {"rdTypeList", "rdKeyList", "rdValueKey"}},
    {"", {"rdTypeList1", "rdKeyList1", "rdValueKey1"}},
    {"", {"rdTypeList2", "rdKeyList2", "rdValueKey2"}},
    {"", {"rdTypeList3", "rdKeyList3", "rdValueKey3"}},
    {"", {"trialTrap", "trapQuality", "trapLevel"}},
    {"PushPack", {"pack", "alternatePack"}},
    {"RewardSheet", {"rdTypeList", "rdRate"}},
    {"TrapSheet", {"gold", "chanllengeGold", "attack", "cooldown", "force"}},
    {"TrapUpgradeSheet", {"reduceGold", "attackBonus", "reloadBonus", "forceBonus"}},
});

// Limits for the numbers in one column. They are doubles so that whole numbers and fractions can
// share one type of rule.
struct RangeRule {
    std::string_view sheet;
    std::string_view column;
    // The lowest value allowed. A small positive number such as 0.0001 for rdRate is there to
    // refuse zero, while -1 or -2 admits the negative values that some type columns use.
    double least;
    // A rule with three entries leaves this at infinity and so has a lower limit only:
    // {"UnitSheet", "HP", 1} accepts 1 and anything above it.
    double most = std::numeric_limits<double>::infinity();
};

// Shares have a limit because a spreadsheet whose decimal sign is a comma turns 0.035 into 35.
constexpr auto Ranges = std::to_array<RangeRule>({
    {"Achievement", "groupType", 0, 7},
    {"Achievement", "logicType", -1, 17},
    {"Achievement", "LoopCount", 0},
    {"Achievement", "moreDataType", 0, 2},
    {"BattlePass", "exp", 0},
    {"ChallengeBuff", "weight", 1},
    {"DailyTasks", "missionGroup", 0, 3},
    {"DailyTasks", "missionType", 0, 24},
    {"DailyTasks", "way", -2, 12},
    {"Equipment", "area", 1, 6},
    {"Equipment", "basicArg1", 0, 1},
    {"Equipment", "basicArg2", 0, 1},
    {"Equipment", "basicArg3", 0, 1},
    {"Equipment", "basicArg4", 0, 1},
    {"Equipment", "basicArg5", 0, 1},
    {"Equipment", "basicBonus1", 0, 1},
    {"Equipment", "basicBonus2", 0, 1},
    {"Equipment", "basicBonus3", 0, 1},
    {"Equipment", "basicBonus4", 0, 1},
    {"Equipment", "basicBonus5", 0, 1},
    {"Equipment", "weight", 1},
    {"Levels", "df", 1},
    {"Levels", "FightValueAdditional", 0, 10},
    {"Levels", "LevelDifficulty", 1, 3},
    {"MapCellSheet", "weight", 1},
    {"NeutralUnit", "HP", 1},
    {"NeutralUnit", "MaxVerticalForce", 0, 10},  // 2 throws a unit about a tile
    {"NeutralUnit", "speed", 0.1},
    {"NoobSevenDayMissions", "blongDay", 1, 7},
    {"NoobSevenDayMissions", "missionType", 1, 17},
    {"RewardSheet", "rdRate", 0.0001},
    {"SkillBreakthroughSheet", "DamageUpgradeCoefficient", 0, 1},
    {"SkillBreakthroughSheet", "reloadBonus", 0, 1},
    {"TrapCharacter", "characterNumber", 1, 2},
    {"TrapCharacter", "characterRank", 1, 4},
    {"TrapSheet", "cooldown", 0},
    {"TrapSheet", "gold", 1},
    {"UnitSheet", "HP", 1},
    {"UnitSheet", "compression", 0.01},
    {"UnitSheet", "magicResistance", -10, 1},
    {"UnitSheet", "mass", 0.1},
    {"UnitSheet", "physicResistance", -10, 1},
    {"UnitSheet", "speed", 0.1, 3},
});

/// Rows that the code needs by their number.
struct NamedRowsRule {
    std::string_view sheet;
    int first;
    // Belongs to the range, so 11001 to 11005 means five rows, and a single row has the same
    // number as first and last, as 16026 does.
    int last;
};

// A sheet with gaps gets several ranges: Function has 203 to 208 and then 210 to 211, so a missing
// row 209 is no fault here. The rules also build on each other: TrapSheet must have 5001 to 5029,
// and through Twins the same rows are then due in TrapUpgradeSheet. Code that starts to use
// another fixed row number needs its range extended here.
constexpr auto NamedRows = std::to_array<NamedRowsRule>({
    {"AbilityIcon", 4001, 4021},
    {"BreakthroughConsume", 11001, 11005},
    {"CECalc", 14501, 14505},
    {"CECalc", 14511, 14514},
    {"CECalc", 14521, 14524},
    {"CECalc", 14531, 14534},
    {"CECalc", 14541, 14544},
    {"CECalc", 14551, 14554},
    {"CECalc", 14561, 14561},
    {"CECalc", 14571, 14572},
    {"CECalc", 14581, 14582},
    {"CECalc", 14591, 14595},
    {"Chapter", 101, 104},
    {"Consumables", 51, 53},
    {"DailyTasks", 16026, 16026},
    {"DailyTasks", 16035, 16035},
    {"DecorationSheet", 9101, 9104},
    {"DecorationSheet", 9108, 9109},
    {"Equipment", 17001, 17027},
    {"EquipmentConsume", 1, 110},
    {"Function", 203, 208},
    {"Function", 210, 211},
    {"Function", 213, 219},
    {"Function", 221, 228},
    {"GameRole", 1001, 1008},
    {"HeadFrame", 16801, 16801},
    {"HeadIcon", 16601, 16601},
    {"LevelVictoryConditions", 11101, 11101},
    {"LevelVictoryConditions", 11104, 11107},
    {"MonthlyCard", 1, 2},
    {"NeutralUnit", 9001, 9003},
    {"NeutralUnitDeathrattle", 9502, 9503},
    {"PackSheet", 14001, 14005},
    {"PackSheet", 14007, 14009},
    {"PackSheet", 14011, 14011},
    {"PlayerLevel", 1, 200},
    {"PushPack", 11201, 11207},
    {"ShopSheet", 11501, 11506},
    {"ShopSheet", 11541, 11544},
    {"ShopSheet", 11551, 11552},
    {"ShopSheet", 11561, 11566},
    {"ShopSheet", 11604, 11604},
    {"ShopSheet", 11606, 11608},
    {"ShopSheet", 11614, 11617},
    {"SignIn", 1, 7},
    {"StateSheet", 7001, 7020},
    {"Talent", 8001, 8034},  // 8035 is missing because no rule uses it
    {"Talent", 8036, 8039},
    {"TimeShop", 501, 501},
    {"TrapSheet", 5001, 5029},
    {"UnitSheet", 2001, 2035},
    {"UnitSheet", 2051, 2072},
    {"UnitSkillSheet", 3011, 3011},
    {"UpgradeConsume", 1, 99},
});
