#include "battle/map/waves/SpawnController.h"

#include <algorithm>
#include <map>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/waves/SpawnManager.h"
#include "battle/modes/rules/GameModeBase.h"
#include "battle/units/Unit.h"
#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "core/time/TimerSvc.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/RandomUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "ui/UIEvent.h"

namespace {

constexpr int Boss = 1;         // value of `monsterType`
constexpr int Nobleman = 2005;  // never added by rage: nobles are only a gift
constexpr int MostRageUnits = 8;

int UnitsOf(const SpawnData& spawn) {
    return std::max(spawn.Count, 1);
}

/// Adds more units of random kinds that the wave already has, to the first entry of their kind.
void MatchNumMultiplier(std::vector<SpawnData>& spawns) {
    std::vector<UnitType> kinds;  // one for each unit
    for (const SpawnData& spawn : spawns)
        kinds.insert(kinds.end(), static_cast<std::size_t>(UnitsOf(spawn)), spawn.Type);
    const int extra = Truncate(AllAbility::UnitNumMultiplier() * static_cast<float>(kinds.size()));
    for (int i = 0; i < extra; ++i) {
        const UnitType kind = RandomUtility::AnyOf(kinds);
        SpawnData& first = *std::ranges::find(spawns, kind, &SpawnData::Type);
        first.Count = UnitsOf(first) + 1;
    }
}

/// Returns the weakest kind of the wave, without bosses and nobles; any of the level's kinds when none is
/// left.
UnitType FindRageType(const std::vector<SpawnData>& spawns, const std::vector<UnitType>& allowed) {
    const DataManager& tables = DataManager::Instance();
    UnitType type = allowed.empty() ? UnitType::Count : RandomUtility::AnyOf(allowed);
    int lowest = 99;
    for (const SpawnData& spawn : spawns) {
        const UnitSheet* row = tables.GetUnitSheetByType(spawn.Type);
        if (!row || row->monsterType == Boss || row->id == Nobleman || row->Tier >= lowest) continue;
        type = spawn.Type;
        lowest = row->Tier;
    }
    return type;
}

/// Returns the route on which most units come; the first of several.
int BusiestRoute(const std::vector<SpawnData>& spawns) {
    std::map<int, int> counts;
    for (const SpawnData& spawn : spawns)
        ++counts[spawn.Route];
    int route = 0;
    int most = 0;
    for (const SpawnData& spawn : spawns) {
        if (counts[spawn.Route] <= most) continue;
        route = spawn.Route;
        most = counts[spawn.Route];
    }
    return route;
}

SpawnData MakeSpawn(UnitType type, int count, float interval, int route) {
    SpawnData spawn;
    spawn.Type = type;
    spawn.Count = count;
    spawn.Interval = interval;
    spawn.Route = route;
    return spawn;
}

}  // namespace

void SpawnController::Init(MapController& controller, int wave) {
    mc = &controller;
    rageLevel = GameManager::Instance().rageLevel;
    const WaveData& record = mc->spawnManager->GetStageData().Waves[static_cast<std::size_t>(wave)];
    std::vector<SpawnData> spawns = *record.Spawns;
    MatchNumMultiplier(spawns);
    MatchShuffle(spawns);
    MatchRage();
    MatchBoss(record);
    rageStatuTypes = mc->MatchRageStatus(rageLevel);
    ++mc->livingSpawners;
}

/// Makes one entry for each unit, in random order. The tutorial keeps the list as written.
void SpawnController::MatchShuffle(const std::vector<SpawnData>& spawns) {
    if (GameManager::Instance().isGuide) return void(spawnDatas = spawns);
    for (const SpawnData& spawn : spawns) {
        if (spawn.Count < 0) continue;
        for (int i = 0; i < UnitsOf(spawn); ++i)
            spawnDatas.push_back(MakeSpawn(spawn.Type, 1, spawn.Interval, spawn.Route));
    }
    RandomUtility::RandomSort(spawnDatas);
}

void SpawnController::MatchRage() {
    const int limit = GameManager::Instance().rageLevelMax;
    if (limit != 0) rageLevel = std::min(rageLevel, limit);
    if (rageLevel < 1) return;
    const float level = static_cast<float>(rageLevel);
    const int count = std::min(RoundHalfEven(1.2f + 0.05f * level + 0.04f * level * level), MostRageUnits);
    const UnitType type = FindRageType(spawnDatas, *mc->spawnManager->GetStageData().allowedUnitTypes);
    if (type == UnitType::Count) return;
    spawnDatas.push_back(MakeSpawn(type, count, 0.2f, BusiestRoute(spawnDatas)));
}

void SpawnController::MatchBoss(const WaveData& wave) {
    if (wave.HasBoss) spawnDatas.push_back(MakeSpawn(wave.Boss, 1, 0.3f, wave.BossRoute));
}

float SpawnController::GetSpawnTime() const {
    float seconds = 0.0f;
    for (const SpawnData& spawn : spawnDatas)
        seconds += spawn.Interval;
    return seconds / static_cast<float>(Globality::DemoUnitCount);
}

/// Places all units. Times are counted from the wave's beginning, so that frames of any length give the same
/// wave.
Routine SpawnController::SpawnAll() {
    const float faster = std::max(1.0f + AllAbility::UnitRefreshTimeMultiplier(), 0.001f) *
                         static_cast<float>(Globality::DemoUnitCount);
    double due = Time().now;
    bool isFirst = true;
    for (const SpawnData& spawn : spawnDatas) {
        for (int i = 0; i < UnitsOf(spawn) * Globality::DemoUnitCount; ++i) {
            if (!std::exchange(isFirst, false)) due += static_cast<double>(spawn.Interval / faster);
            co_await Until([due] { return Time().now >= due; });
            if (GameManager::Instance().GameState() == GameStateStruct::Over) co_return;
            SpawnMonster(spawn);
        }
    }
    --mc->livingSpawners;
    GetObject().Destroy();
    mc->OnWaveOver(mc->waveNum);
}

void SpawnController::SpawnMonster(const SpawnData& spawn) {
    const GameManager& game = GameManager::Instance();
    Field& field = mc->GetField();
    const UnitSheet* sheet = DataManager::Instance().GetUnitSheetByType(spawn.Type);
    if (!sheet) return Log("没有可用的单位: " + std::to_string(static_cast<int>(spawn.Type)));
    const bool isBoss = sheet->monsterType == Boss;
    const bool hasBossRoute = field.IsRouteExists(RouteInfo::Boss);
    int route = isBoss && hasBossRoute ? RouteInfo::Boss : spawn.Route;
    if (game.gameMode == GameMode::Card) route = 0;
    if (!field.IsRouteExists(route) || field.GetRouteInfo(route).StartingPoints.empty()) {
        LogError(mc->WaveAddress() + ": the map has no route " + std::to_string(route));
        route = field.RouteInfos().begin()->first;
    }
    Unit* unit = Place(*sheet, route);
    if (!unit) return;
    mc->MatchSmallUnit(*unit);
    if (isBoss && !hasBossRoute) unit->SetSamllBoss();
    GameModeBase::Current().OnUnitSpawned(*unit);
    Meet(*unit);
    unit->waveRageLevel = rageLevel;
    unit->SetRageStatus(rageStatuTypes);
}

/// Places a unit on one of the route's starts; always on the first while the tutorial leads through the first
/// level.
Unit* SpawnController::Place(const UnitSheet& sheet, int route) {
    const std::vector<Tile*>& starts = mc->GetField().GetRouteInfo(route).StartingPoints;
    const GameManager& game = GameManager::Instance();
    const bool isFirstLesson =
        game.isGuide && game.mission == DataManager::Instance().GetRowDataList<Levels>().front().id;
    const Tile& start = *(isFirstLesson ? starts.front() : RandomUtility::AnyOf(starts));
    return mc->SpawnMonsterByPosition(sheet, start.LocalPosition(), route, &start.clampSpawnPos, true);
}

/// Introduces the unit to the player if they have never met its kind.
void SpawnController::Meet(Unit& unit) {
    PlayerData& player = PlayerData::Instance();
    const int id = unit.unitSheet->id;
    if (!player.data.handBookStruct.hasMetUnitid.Has(id))
        player.data.handBookStruct.hasMetUnitid[id] = TimerSvc::GetServerTime();
    std::vector<int>& met = player.data.meetUnits;
    if (std::ranges::find(met, id) != met.end()) return;
    met.push_back(id);
    player.Save();
    EventCenter::Broadcast(UIEvent::NEW_UNIT_TIP, unit);
}
