#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "battle/map/tiles/TileType.h"
#include "data/GameTypes.h"
#include "engine/base/OrderedMap.h"

// A battlefield as its file tells it: MapData/<name>.txt, and MapCell/<name>.txt for the pieces that the
// endless challenge grows by. One JSON object; docs/maps.md explains it to those who draw maps. Rows and
// columns count cells, row 0 at the bottom.

enum class WeatherEffectType : std::int32_t { None, Rain, Snow, Ash, DustStorm };
enum class VictoryCondition : std::int32_t { Defense, CollectGold, Destroy, Endless, Count };
enum class ConsumableTrapType : std::int32_t {
    Snare,
    Bomb,
    Repair,
    Fear,
    Midas,
    Firebat,
    Boost,
    Frost,
    Recall,
    Curse,
    Arc,
    Count
};
enum class TotemType : std::int32_t {
    Rejuvenation,
    Emboldening,
    Haste,
    Immortality,
    Stability,
    Shielding,
    Count
};
/// Map files number the units in their own way, not as `UnitType` does.
enum class MapUnitType : std::int32_t {
    Peasant,
    Adventurer,
    Warrior,
    Knight,
    Priest,
    Thief,
    Wizard,
    Golem,
    Copter,
    Dwarf,
    Marksman,
    Demon,
    Skeleton,
    Necromancer,
    Firebat,
    King,
    PathWisp,
    Warrior_Veteran,
    Horseman,
    HeavyArmor,
    Druid,
    Journeyman,
    Brute,
    Drummer,
    Critter,
    Boss_Robot,
    Bobomb,
    Midasman,
    Bloon,
    Boss_Knight,
    Digger,
    BridgeSquad,
    JungleWarrior,
    Bison,
    Vanguard,
    Berserker,
    Static,
    Bandit,
    MasterThief,
    DemonLord,
    BlackKnight,
    Ram,
    Boss_Frog,
    Boss_Archmage,
    EnemySkeleton,
    Boss_ShieldMaster,
    Count
};

/// A list or text that a record may lack; then it is written as null.
using MapText = std::optional<std::string>;
template <class T>
using MapList = std::optional<std::vector<T>>;
/// Row and column.
using MapPoint = std::array<int, 2>;

struct DecorationData {
    MapText Name;  // of a picture; with `Prefab`, of a template
    MapText Type;  // "Tomb" stands for the template Decoration_Tomb
    int Row = 0;
    int Col = 0;
    float OffsetX = 0.0f;  // from the cell's middle, world units
    float OffsetY = 0.0f;
    int Rotation = 0;      // degrees
    int Rotation_Dir = 0;  // where a boulder rolls: 0 right, 1 up, 2 left, 3 down
    int TargetRow = 0;
    int TargetCol = 0;
    MapUnitType SpawnerUnitType = MapUnitType::Peasant;
    int SpawnerRouteIndex = 0;
    float SpawnerInterval = 0.0f;
    int SpawnerUnitCount = 0;
    int Count = 1;
    ConsumableTrapType UnlockConsumableTrapType = ConsumableTrapType::Count;
    TotemType totemType = TotemType::Count;
    MapText Layer;  // sorting layer of a picture
    bool Prefab = false;
    int EventId = 0;  // `NeutralUnitDeathrattle` id, 0 for none

    bool operator==(const DecorationData&) const = default;
};

struct RailData {
    RailType Type = RailType::Cart;
    int StartRow = 0;
    int StartCol = 0;
    int StartDirection = -1;  // 0 right, 1 up, 2 left, 3 down; -1: along the rail
    int EndRow = 0;
    int EndCol = 0;
    int EndDirection = -1;
    float Interval = 0.0f;  // seconds between two carts
    float Duration = 0.0f;
    int Color = 0;

    bool operator==(const RailData&) const = default;
};

struct MovingPlatformData {
    int Row = 0;  // its lower left cell
    int Col = 0;
    std::vector<int> RouteH;  // how many cells each move goes to the right
    std::vector<int> RouteV;  // how many cells each move goes up
    bool isRouteLooped = false;
    float MoveSpeed = 0.0f;
    float StopTime = 0.0f;
    float InitialMoveDelay = 0.0f;
    std::vector<std::string> Terrain;  // top row first: 1 wall, 2 lava, else floor

    bool operator==(const MovingPlatformData&) const = default;
};

struct HeavyPlatformData {
    int Row = 0;
    int Col = 0;
    float UpTime = 0.0f;
    float DownTime = 0.0f;
    std::vector<std::string> Terrain;

    bool operator==(const HeavyPlatformData&) const = default;
};

struct PrebuiltTrapData {
    int Row = 0;  // of the grid, or within the platform
    int Col = 0;
    int FieldIndex = 0;  // 0: the grid; from 1: that platform of the map
    TrapType Type = TrapType::Dart;
    int Tier = 0;
    std::optional<std::array<std::array<bool, 2>, 4>> Tiers;  // upgrades learned already, by tier and branch
    ::Direction Direction = ::Direction::Down;
    int PosIndex = 0;  // direction to the cell where a demon comes out

    bool operator==(const PrebuiltTrapData&) const = default;
};

struct SacrificialPitData {
    int Left = 0;
    int Bottom = 0;
    int Right = 0;
    int Top = 0;
    bool IsRepeatable = false;
    int EffectID = -1;
    int SacrificeCount = 0;

    bool operator==(const SacrificialPitData&) const = default;
};

struct ManualSpawnItem {
    MapUnitType UnitType = MapUnitType::Peasant;
    int Price = 0;
    float Cooldown = 0.0f;

    bool operator==(const ManualSpawnItem&) const = default;
};

struct MapDataStruct {
    MapText Title;
    int StartGold = 0;  // blood stones, in the modes without a level row
    MapList<std::vector<std::string>>
        Routes;                  // start, perhaps a weight layer, and end, as hexadecimal digits
    MapList<std::string> Field;  // one character for each cell, top row first
    MapText Tileset = "stone";
    MapText Chapter = "C1";
    WeatherEffectType weatherEffectType = WeatherEffectType::None;
    MapList<DecorationData> Decorations;
    MapList<RailData> Rails;
    std::optional<OrderedMap<int, std::vector<std::string>>> Weights;  // by layer, 0 to 4
    int FreeBarricadeCount = 0;
    MapList<SacrificialPitData> SacrificialPitDatas;
    MapList<PrebuiltTrapData> PrebuiltTrapDatas;
    MapList<MovingPlatformData> MovingPlatformDatas;
    MapList<HeavyPlatformData> HeavyPlatformDatas;
    ::VictoryCondition VictoryCondition = ::VictoryCondition::Defense;
    std::optional<OrderedMap<std::string, int>> VictoryParameters;
    MapList<ManualSpawnItem> ManualSpawnItems;
    MapList<MapUnitType> AllowedUnitTypes;
    int MaxWaveCount = 0;
    float DifficultyFactor = 0.0f;
    MapList<MapPoint> LineFlowPoint;  // a loop, for maps with a start and no end
    MapList<MapPoint> ConnectPoint;   // where pieces join

    bool operator==(const MapDataStruct&) const = default;
};

/// Both throw std::runtime_error with the place of the fault: `ReadMap` for what is no map record at all,
/// `CheckMap` for a record that no battlefield can be built from.
MapDataStruct ReadMap(const std::string& text);
void CheckMap(const MapDataStruct& map);
std::string WriteMap(const MapDataStruct& map);

template <class Visitor>
void Describe(Visitor& visitor, DecorationData& record) {
    visitor("name", record.Name);
    visitor("type", record.Type);
    visitor("row", record.Row);
    visitor("col", record.Col);
    visitor("offsetX", record.OffsetX);
    visitor("offsetY", record.OffsetY);
    visitor("rotation", record.Rotation);
    visitor("rotation_dir", record.Rotation_Dir);
    visitor("targetRow", record.TargetRow);
    visitor("targetCol", record.TargetCol);
    visitor("spawnerUnitType", record.SpawnerUnitType);
    visitor("spawnerRouteIndex", record.SpawnerRouteIndex);
    visitor("spawnerInterval", record.SpawnerInterval);
    visitor("spawnerUnitCount", record.SpawnerUnitCount);
    visitor("count", record.Count);
    visitor("unlockConsumableTrapType", record.UnlockConsumableTrapType);
    visitor("totemType", record.totemType);
    visitor("layer", record.Layer);
    visitor("prefab", record.Prefab);
    visitor("eventId", record.EventId);
}

template <class Visitor>
void Describe(Visitor& visitor, RailData& record) {
    visitor("type", record.Type);
    visitor("startRow", record.StartRow);
    visitor("startCol", record.StartCol);
    visitor("startDirection", record.StartDirection);
    visitor("endRow", record.EndRow);
    visitor("endCol", record.EndCol);
    visitor("endDirection", record.EndDirection);
    visitor("interval", record.Interval);
    visitor("duration", record.Duration);
    visitor("color", record.Color);
}

template <class Visitor>
void Describe(Visitor& visitor, MovingPlatformData& record) {
    visitor("row", record.Row);
    visitor("col", record.Col);
    visitor("routeH", record.RouteH);
    visitor("routeV", record.RouteV);
    visitor("isRouteLooped", record.isRouteLooped);
    visitor("moveSpeed", record.MoveSpeed);
    visitor("stopTime", record.StopTime);
    visitor("initialMoveDelay", record.InitialMoveDelay);
    visitor("terrain", record.Terrain);
}

template <class Visitor>
void Describe(Visitor& visitor, HeavyPlatformData& record) {
    visitor("row", record.Row);
    visitor("col", record.Col);
    visitor("upTime", record.UpTime);
    visitor("downTime", record.DownTime);
    visitor("terrain", record.Terrain);
}

template <class Visitor>
void Describe(Visitor& visitor, PrebuiltTrapData& record) {
    visitor("row", record.Row);
    visitor("col", record.Col);
    visitor("fieldIndex", record.FieldIndex);
    visitor("type", record.Type);
    visitor("tier", record.Tier);
    visitor("tiers", record.Tiers);
    visitor("direction", record.Direction);
    visitor("posIndex", record.PosIndex);
}

template <class Visitor>
void Describe(Visitor& visitor, SacrificialPitData& record) {
    visitor("left", record.Left);
    visitor("bottom", record.Bottom);
    visitor("right", record.Right);
    visitor("top", record.Top);
    visitor("isRepeatable", record.IsRepeatable);
    visitor("effectID", record.EffectID);
    visitor("sacrificeCount", record.SacrificeCount);
}

template <class Visitor>
void Describe(Visitor& visitor, ManualSpawnItem& record) {
    visitor("type", record.UnitType);
    visitor("price", record.Price);
    visitor("cooldown", record.Cooldown);
}

template <class Visitor>
void Describe(Visitor& visitor, MapDataStruct& record) {
    visitor("title", record.Title);
    visitor("startGold", record.StartGold);
    visitor("route", record.Routes);
    visitor("field", record.Field);
    visitor("tileset", record.Tileset);
    visitor("chapter", record.Chapter);
    visitor("weatherEffectType", record.weatherEffectType);
    visitor("decorations", record.Decorations);
    visitor("rails", record.Rails);
    visitor("weights", record.Weights);
    visitor("freeBarricadeCount", record.FreeBarricadeCount);
    visitor("sacrificialPits", record.SacrificialPitDatas);
    visitor("prebuiltTraps", record.PrebuiltTrapDatas);
    visitor("movingPlatforms", record.MovingPlatformDatas);
    visitor("heavyPlatforms", record.HeavyPlatformDatas);
    visitor("victoryCondition", record.VictoryCondition);
    visitor("victoryParameters", record.VictoryParameters);
    visitor("manualSpawnItems", record.ManualSpawnItems);
    visitor("allowedUnitTypes", record.AllowedUnitTypes);
    visitor("maxWaveCount", record.MaxWaveCount);
    visitor("difficultyFactor", record.DifficultyFactor);
    visitor("lineFlowPoint", record.LineFlowPoint);
    visitor("connectPoint", record.ConnectPoint);
}
