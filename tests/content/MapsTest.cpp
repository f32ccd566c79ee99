#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "battle/BattleContext.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/WayCheck.h"
#include "battle/map/waves/SpawnManager.h"
#include "battle/units/UnitMove.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/assets/Assets.h"
#include "tests/battle/units/UnitBattle.h"

namespace {

/// Returns the addresses of the maps to which a boss comes.
std::set<std::string> FindMapsOfBosses() {
    const DataManager& tables = DataManager::Instance();
    std::set<std::string> maps;
    for (const Levels& level : tables.GetRowDataList<Levels>()) {
        const StageWaveData waves = ReadWaves(tables.GetWaveData(level.MonsterFile));
        if (std::ranges::any_of(waves.Waves, &WaveData::HasBoss))
            maps.insert("MapData/" + level.MapFile + ".txt");
    }
    return maps;
}

}  // namespace

/// Checks for every map of the game that it can be built, and that enemies find a way from each gate.
TEST(Content, EveryMapLeadsFromItsStartsToItsPortal) {
    TestGame game;
    game.BeginPlaying();
    for (const std::string& address : ListAssets("MapData")) {
        const BattleContext battle;
        Field& field = game.Create(address).Add<Field>();
        ASSERT_NO_THROW(field.Init(ReadMap(LoadText(address)))) << address;
        EXPECT_NO_THROW(CheckWays(field)) << address;
        for (const auto& [index, route] : field.RouteInfos()) {
            if (index >= RouteInfo::DestroyableWalls) break;
            if (index < RouteInfo::LineFlow && field.IsRouteExists(RouteInfo::LineFlow))
                continue;  // these routes lead to a loop
            EXPECT_FALSE(route.StartingPoints.empty()) << address << ", route " << index;
            for (const Tile* start : route.StartingPoints) {
                EXPECT_NE(field.GetFlowField(index)->GetFlowVector(false, start->Row(), start->Col()),
                          FlowField::NoDirection)
                    << address << ", route " << index;
            }
        }
    }
}

/// Where everybody has to cross planks or a bridge, nobody comes any more once they have broken, and a battle
/// in which somebody is left before them never ends. A boss walks as the map was at first, and would fall.
TEST(Content, EveryMapHasAWayThatCannotBreak) {
    TestGame game;
    game.BeginPlaying();
    const auto cheapestWays = [&](const std::string& address, const MapDataStruct& map) {
        const BattleContext battle;
        Field& field = game.Create(address).Add<Field>();
        field.Init(map);
        std::map<int, int> costs;
        for (const auto& [index, route] : field.RouteInfos()) {
            for (const Tile* start : route.StartingPoints)
                costs[index] = std::max(
                    costs[index], field.GetFlowField(index)->GetIntegrationValue(start->Row(), start->Col()));
        }
        return costs;
    };
    const std::set<std::string> bosses = FindMapsOfBosses();
    for (const std::string& address : ListAssets("MapData")) {
        const MapDataStruct whole = ReadMap(LoadText(address));
        MapDataStruct broken = whole;
        for (std::string& row : *broken.Field)
            std::ranges::replace(row, '#', '2');
        if (broken.Decorations)
            std::erase_if(*broken.Decorations,
                          [](const DecorationData& thing) { return thing.Type == "Bride"; });
        if (broken == whole) continue;
        std::map<int, int> before = cheapestWays(address, whole);
        for (const auto& [index, cost] : cheapestWays(address, broken)) {
            if (index < RouteInfo::DestroyableWalls) {
                EXPECT_LT(cost, FlowField::Unreachable) << address << ", route " << index;
            }
            if (index == RouteInfo::Boss && bosses.contains(address)) {
                EXPECT_EQ(cost, before[index]) << address << ": the boss crosses planks";
            }
        }
    }
}

/// On a map where some enemy never arrives, a battle without traps that hurt would never end.
TEST(Content, OnEveryMapAFarmerWhoComesAloneArrives) {
    for (const std::string& address : ListAssets("MapData")) {
        MapDataStruct map = ReadMap(LoadText(address));
        map.PrebuiltTrapDatas.reset();
        UnitBattle battle(map);
        Field& field = *battle.controller.field;
        if (field.IsRouteExists(RouteInfo::LineFlow)) continue;  // they walk round and round there
        for (const auto& [index, route] : field.RouteInfos()) {
            if (index >= RouteInfo::DestroyableWalls) break;
            for (const Tile* gate : route.StartingPoints) {
                Unit& unit = battle.Send(UnitType::Peasant, gate->LocalPosition());
                unit.pathFinder->Init(field.GetFlowField(index));
                battle.RunUntil(240.0f, [&] { return unit.deathReason != UnitDeathReason::none; });
                EXPECT_EQ(unit.deathReason, UnitDeathReason::EnterPortal) << address << ", route " << index;
            }
        }
    }
}

TEST(Content, EveryLevelHasWavesForTheRoutesOfItsMap) {
    TestGame game;
    game.BeginPlaying();
    const DataManager& tables = DataManager::Instance();
    const auto check = [&](const Levels& level) {
        const std::size_t routes = ReadMap(tables.GetMapData(level.MapFile)).Routes->size();
        const StageWaveData file = ReadWaves(tables.GetWaveData(level.MonsterFile));
        SpawnManager waves;
        waves.Init(level.df, file.title, AllowedUnitSetting::OfTheGame(), file);
        EXPECT_FALSE(waves.GetStageData().Waves.empty()) << level.MonsterFile;
        for (const WaveData& wave : waves.GetStageData().Waves) {
            const std::string place = level.MonsterFile + ", wave " + std::to_string(wave.Wave);
            EXPECT_FALSE(wave.Spawns->empty()) << place;
            for (const SpawnData& spawn : *wave.Spawns)
                EXPECT_LT(static_cast<std::size_t>(spawn.Route), routes) << place;
            EXPECT_LT(static_cast<std::size_t>(wave.BossRoute), routes) << place;
        }
    };
    std::ranges::for_each(tables.GetRowDataList<Levels>(), check);
    std::ranges::for_each(tables.GetRowDataList<GoldModeLevels>(), check);
    std::ranges::for_each(tables.GetRowDataList<CardModeLevels>(), check);
    std::ranges::for_each(tables.GetRowDataList<GuideLevels>(), check);
}

/// The last chapter would have nothing new to show if an earlier level borrowed one of its kinds.
TEST(Content, EveryLevelOfTheLastChapterBringsANewEnemy) {
    constexpr int LastChapter = 104;
    TestGame game;
    std::set<UnitType> met;
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (level.LevelDifficulty != 1) continue;
        const std::size_t before = met.size();
        for (const WaveData& wave : ReadWaves(DataManager::Instance().GetWaveData(level.MonsterFile)).Waves) {
            if (wave.HasBoss) met.insert(wave.Boss);
            for (const auto& [type, count] : wave.CountKinds())
                met.insert(type);
        }
        if (level.Chapter != LastChapter) continue;
        EXPECT_GT(met.size(), before) << level.MonsterFile;
    }
}

TEST(Content, AGateThatNobodyCanLeaveIsRefusedWithItsPlace) {
    TestGame game;
    game.BeginPlaying();
    const auto check = [&](const std::string& cells, const std::string& more = "") {
        const BattleContext battle;
        Field& field = game.Create("map").Add<Field>();
        field.Init(ReadMap(R"({"route": [["A", "9"]], "field": [")" + cells + "\"]" + more + "}"));
        CheckWays(field);
    };
    const auto refused = [](const char* text) {
        return testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(text));
    };
    EXPECT_NO_THROW(check("A2@09")) << "they fly, or break through";
    EXPECT_THAT([&] { check("A0109"); }, refused("route 1: no way leads from row 0, column 0 to the portal"));
    EXPECT_THAT([&] { check("A1000", R"(, "lineFlowPoint": [[0, 2], [0, 4]])"); }, refused("to the loop"));
}

TEST(Content, WavesThatWouldNeverEndAreRefusedWithTheirPlace) {
    TestGame game;
    game.BeginPlaying();
    const std::pair<std::string, std::string> cases[] = {
        {R"({"useOriginalWaves": true})", "there is no wave"},
        {R"({"maxWaveCount": -1})", "\"maxWaveCount\" is below 0"},
        {R"({"waves": [{"spawn": [{"type": 0, "count": 2147483647}]}]})",
         "entry 1: \"count\" must be from 0 to 1000"}};
    for (const auto& fault : cases)
        EXPECT_THAT([&] { ReadWaves(fault.first); },
                    testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(fault.second)));
}
