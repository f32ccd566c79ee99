#pragma once

#include <array>
#include <cstdint>

#include "engine/base/EnumNames.h"

// The kinds of things that tables, saves and formulas are keyed by. Their numbers are stored: new ones go
// where a number is free, none ever moves.

/// A trap card and the trap it builds. Its table row is 5001 + the number.
enum class TrapType : std::int32_t {
    Dart,
    Push,
    Spike,
    Inferno,
    Barricade,
    Tar,
    Harpoon,
    Grind,
    Lightning,
    Bola,
    SpawnerDemon,
    Bolt,
    Chakram,
    Wind,
    Spring,
    Blackhole,
    Hex,
    Rocket,
    Spin,
    Axe,
    Teleporter,
    SpawnerMagicRobot,
    Spider,
    Barrel,
    Furnace,
    Joker,
    ShockWave,
    Laser,
    SnowMan,
    Count,
    Harvester
};
constexpr int TrapTypeCount = static_cast<int>(TrapType::Count);

/// Which movers a trap reaches.
enum class TrapUsableRange : std::int32_t { All, Land, Air };
/// Where a trap is built.
enum class BuildType : std::int32_t { Floor, Wall, Demon, FloorAllDir, Wall_L_R };

/// A kind of unit. Its table row is 2001 + the number; 35 to 49 name none.
enum class UnitType : std::int32_t {
    Peasant,
    Thief,
    Knight,
    Aircraft,
    Nobility,
    Pastor,
    Adventurer,
    Warrior,
    MasterThief,
    Wizard,
    Puppet,
    Dwarf,
    Marksman,
    SeniorWarrior,
    Rider,
    Mechs,
    Druid,
    SpecializedWorker,
    Barbarian,
    Drummer,
    Bat,
    Grubber,
    Builder,
    JungleWarrior,
    Pioneer,
    Berserker,
    Bandit,
    BlackKnight,
    Ram,
    MysteriousChallenger,
    DKM2000,
    PPRobot,
    KingSlime,
    MasterWizard,
    Pharaoh,
    Demon = 50,
    DemonLord,
    Frog,
    RamChild,
    Spliter,
    SpliterChild,
    KingSlimeOne,
    KingSlimeTwo,
    KingSlimeThree,
    KingSlimeFour,
    GoldInsect,
    MagicRobot,
    ThiefGold,
    KnightGold,
    DwarfGold,
    JungleWarriorGold,
    RamGold,
    WarriorGold,
    RamChildGold,
    MoleBoss,
    MoleMiner,
    Yeti,
    Count
};
constexpr int UnitTypeCount = static_cast<int>(UnitType::Count);

enum class CampType : std::int32_t { Player, Enemy, Neutrality };
enum class MoveType : std::int32_t { Land, Air };
enum class AttackType : std::int32_t { Physic, Magic, SpikeTrap, Lightning, Explode };
/// The way that a tile, a trap or the end of a rail faces.
enum class Direction : std::int32_t { Down, Left, Up, Right, Count };
enum class MineCartType : std::int32_t { Gold, Bomb, Normal };

/// What can be wrong with a unit, as a set of flags. The table rows begin at 7001, in this order.
enum class StateType : std::uint32_t {
    None = 0,
    Burn = 1,
    Frozen = 2,
    Silence = 4,
    Slow = 8,
    ArmorPenetration = 16,
    Bleed = 32,
    BanRecover = 64,
    Dizziness = 128,
    Poisoning = 256,
    Electric = 512,
    BePull = 1024,
    SuperPositionSlow = 2048,
    Freeze = 4096,
    SpringGold = 8192,
    Excitement = 16384,
    BlowUp = 32768,
    Fear = 65536,
    Sequester = 131072,
    BeBewitched = 262144,
    Chaos = 524288
};
constexpr StateType operator|(StateType a, StateType b) {
    return static_cast<StateType>(static_cast<std::uint32_t>(a) | static_cast<std::uint32_t>(b));
}
constexpr StateType operator&(StateType a, StateType b) {
    return static_cast<StateType>(static_cast<std::uint32_t>(a) & static_cast<std::uint32_t>(b));
}
constexpr StateType operator~(StateType a) {
    return static_cast<StateType>(~static_cast<std::uint32_t>(a));
}
constexpr StateType& operator|=(StateType& a, StateType b) {
    return a = a | b;
}
constexpr StateType& operator&=(StateType& a, StateType b) {
    return a = a & b;
}
/// Is true when the set holds any of the flags.
constexpr bool HasState(StateType set, StateType flags) {
    return (set & flags) != StateType::None;
}

/// A hero. Its table row is 1001 + the number.
enum class RoleType : std::int32_t {
    WastelandMercenary,
    MadScientist,
    WildernessHunter,
    RepairMan,
    EvilLolita,
    MenInBlack,
    BombHamster,
    Caribou,
    Count
};
constexpr int RoleTypeCount = static_cast<int>(RoleType::Count);

/// A hero's skill; the number is its table row.
enum class SkillType : std::int32_t {
    FrozenBomb = 1101,
    DelayedBomb,
    Plunder,
    DecoyBomb,
    Portal = 1121,
    Compound,
    Shield,
    Creator,
    BeastTrap = 1141,
    ArrowBomb,
    EagleEye,
    ArrowRain,
    OverLoad = 1161,
    Repair,
    StandardProcess,
    CircleLightning,
    MagicMedicine = 1181,
    CurseBaby,
    HarvestOfSoul,
    DeadlySickle,
    AutoFort = 1201,
    Chaos,
    FindSmallEnemy,
    Abduct,
    IntelligenceHamster = 1221,
    BleedWheel,
    HamsterMultiThreading,
    HamsterBombard,
    ChristmasSong = 1241,
    IceFog,
    ChristmasGift,
    ChristmasSleigh,
    Count
};
/// Where a skill may be dropped.
enum class SkillReleaseType : std::int32_t {
    None,
    PassableFloor,
    AllPassable,
    AllTrap,
    Barricade,
    AllTrapWithoutBarricade
};
enum class SkillCoolDownType : std::int32_t { Normal, Accumulate };

/// A talent. Its table row is 8001 + the number.
enum class TalentType : std::int32_t {
    Talent_1,
    Talent_2,
    Talent_3,
    Talent_4,
    Talent_5,
    Talent_6,
    Talent_7,
    Talent_8,
    Talent_9,
    Talent_10,
    Talent_11,
    Talent_12,
    Talent_13,
    Talent_14,
    Talent_15,
    Talent_16,
    Talent_17,
    Talent_18,
    Talent_19,
    Talent_20,
    Talent_21,
    Talent_22,
    Talent_23,
    Talent_24,
    Talent_25,
    Talent_26,
    Talent_27,
    Talent_28,
    Talent_29,
    Talent_30,
    Talent_31,
    Talent_32,
    Talent_33,
    Talent_34,
    Talent_35,
    Talent_36,
    Talent_37,
    Talent_38,
    Talent_39,
    Count
};
constexpr int TalentTypeCount = static_cast<int>(TalentType::Count);

/// Quality of an equipment item.
enum class QualityState : std::int32_t { Gray, Green, Blue, Purple, Golden };

/// A grade of chest keys. Its table row is 51 + the number.
enum class ChestKeyType : std::int32_t { key_1, key_2, key_3 };

ENUM_NAMES(TrapType, Dart, Push, Spike, Inferno, Barricade, Tar, Harpoon, Grind, Lightning, Bola,
           SpawnerDemon, Bolt, Chakram, Wind, Spring, Blackhole, Hex, Rocket, Spin, Axe, Teleporter,
           SpawnerMagicRobot, Spider, Barrel, Furnace, Joker, ShockWave, Laser, SnowMan, Harvester);

ENUM_NAMES(UnitType, Peasant, Thief, Knight, Aircraft, Nobility, Pastor, Adventurer, Warrior, MasterThief,
           Wizard, Puppet, Dwarf, Marksman, SeniorWarrior, Rider, Mechs, Druid, SpecializedWorker, Barbarian,
           Drummer, Bat, Grubber, Builder, JungleWarrior, Pioneer, Berserker, Bandit, BlackKnight, Ram,
           MysteriousChallenger, DKM2000, PPRobot, KingSlime, MasterWizard, Pharaoh, Demon, DemonLord, Frog,
           RamChild, Spliter, SpliterChild, KingSlimeOne, KingSlimeTwo, KingSlimeThree, KingSlimeFour,
           GoldInsect, MagicRobot, ThiefGold, KnightGold, DwarfGold, JungleWarriorGold, RamGold, WarriorGold,
           RamChildGold, MoleBoss, MoleMiner, Yeti);

ENUM_NAMES(QualityState, Gray, Green, Blue, Purple, Golden);

/// What a daily, weekly or event mission counts.
enum class DailyMissionType : std::int32_t {
    UpgradeCardLevel,
    GainGold,
    WatchADS,
    DoneAllMission,
    OpenChestAtWill,
    GainCardAtWill,
    KillUnit,
    MultiKillLaunch,
    UsageRoleSkill,
    UpgradeTrapCharacter,
    LevelPass,
    PerfectLevelPass,
    KillBossAtWill,
    NewKillUnitKind,
    JoinDiscord,
    UpgradeRole,
    UpgradeRoleSkill,
    BindingGoogle,
    LoginGame,
    QuickAFKBonus,
    LevelPassChallenge,
    LevelPassDungeon,
    TerrainKill,
    UseVideoBuff,
    DailyShopConsume,
};
