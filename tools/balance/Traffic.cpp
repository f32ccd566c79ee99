#include "tools/balance/Traffic.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <set>
#include <vector>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/FlowField.h"
#include "battle/map/field/Lanes.h"
#include "battle/map/waves/SpawnManager.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "tools/balance/Ways.h"

namespace {

constexpr float Kept = 0.99f;  // of what was seen half a second ago
constexpr int MostScouts = 3;  // so few on a way tell that somebody else will use it

/// Finds the routes on which more come than a boss and his scouts.
std::set<int> FindBusyRoutes(const MapController& battle) {
    std::map<int, int> walkers;  // by route
    for (const WaveData& wave : battle.spawnManager->GetStageData().Waves) {
        for (const SpawnData& spawn : *wave.Spawns)
            walkers[spawn.Route] += spawn.Count;
    }
    std::set<int> busy;
    for (const auto& [route, count] : walkers)
        if (count > MostScouts) busy.insert(route);
    return busy;
}

/// Finds the ways of ordinary enemies, those that are shared more than once.
std::vector<const TileBase*> WaysOfOrdinaryEnemies(const MapController& battle) {
    const Field& field = battle.GetField();
    std::vector<const TileBase*> cells;
    for (const int route : FindBusyRoutes(battle)) {
        if (!field.IsRouteExists(route)) continue;
        for (const Tile* gate : field.GetRouteInfo(route).StartingPoints)
            std::ranges::copy(FindWay(*gate), std::back_inserter(cells));
    }
    return cells;
}

/// Is true for a boss and for those who only show his lane.
bool IsExceptional(const Unit& unit, const std::set<int>& busyRoutes) {
    const FlowField* const way = unit.pathFinder->OriginFlowFiled();
    return unit.IsBoss() || (way && !busyRoutes.contains(way->RouteIndex));
}

/// Is true from four waves before a boss's own, when the list of waves shows him.
bool IsBossNear(const MapController& battle) {
    constexpr int WavesShown = 5;  // with the present one
    const std::vector<WaveData>& waves = battle.spawnManager->GetStageData().Waves;
    const auto next = waves.begin() + std::clamp<std::ptrdiff_t>(battle.waveNum - 1, 0, std::ssize(waves));
    const auto last = next + std::min<std::ptrdiff_t>(WavesShown, waves.end() - next);
    return std::any_of(next, last, [](const WaveData& wave) { return wave.HasBoss; });
}

}  // namespace

void Traffic::Expect(const MapController& battle) {
    constexpr float Expected = 30.0f;
    const Field& field = battle.GetField();
    busyRoutes = FindBusyRoutes(battle);
    cells.clear();
    const std::vector<Tile*> lanes = FindLanes(field);
    for (const TileBase* tile : seesBosses ? std::vector<const TileBase*>(lanes.begin(), lanes.end())
                                           : WaysOfOrdinaryEnemies(battle))
        cells[tile].walkers += Expected;
    if (knowsTunnels) ExpectTunnels(field);
    usual = Expected;
    for (const auto& [cell, seen] : cells)
        usual = std::max(usual, seen.walkers);
    wayLength = static_cast<float>(std::max<std::size_t>(cells.size(), 1));
    mapCells = field.Width() * field.Height();
    if (watched != Stretch{}) FindWatchedCells(field);
}

/// Moves those whom a tunnel takes from the rest of their way to the one from its exit.
void Traffic::ExpectTunnels(const Field& field) {
    for (const auto& [mouth, exit, share] : FindTunnels(field)) {
        const auto before = cells.find(mouth);
        if (before == cells.end()) continue;
        const float taken = share * before->second.walkers;
        const std::vector<const TileBase*> passedOver = FindWay(*mouth);
        for (const TileBase* cell : passedOver | std::views::drop(1))
            cells[cell].walkers = std::max(cells[cell].walkers - taken, 0.0f);
        for (const TileBase* cell : FindWay(*exit))
            cells[cell].walkers += taken;
    }
    std::erase_if(cells, [](const auto& cell) { return cell.second.walkers <= 0.0f; });
}

void Traffic::FindWatchedCells(const Field& field) {
    std::size_t longest = 1;
    for (const TileBase* gate : FindGates(field))
        longest = std::max(longest, FindWay(*gate).size());
    watchedCells.clear();
    for (const Tile* tile : field.Tiles()) {
        const std::size_t left = std::min(FindWay(*tile).size(), longest);
        const float place = 1.0f - static_cast<float>(left) / static_cast<float>(longest);
        if (left > 0 && place >= watched.from && place < watched.to) watchedCells.insert(tile);
    }
}

void Traffic::Watch(const MapController& battle) {
    constexpr float FlierWeight = 3.0f;  // fewer traps reach them, so each counts more
    const Field& field = battle.GetField();
    if (mapCells != field.Width() * field.Height()) Expect(battle);  // at the start, or the map has grown
    lonelyWay.clear();
    if (!battle.AllUnit().empty()) {
        Forget();
        if (seesBosses && IsBossNear(battle)) ExpectBoss(battle);
    }
    for (Unit* unit : battle.AllUnit()) {
        if (!seesBosses && IsExceptional(*unit, busyRoutes)) continue;
        const Vec2 place = unit->GetObject().Position();
        const Tile* const tile = field.GetTile(place.x, place.y);
        if (!tile) continue;
        if (unit->unitData.moveType == MoveType::Air) {
            cells[tile].fliers += FlierWeight;
        } else {
            cells[tile].walkers += 1.0f;
        }
        usual += 1.0f / wayLength;
    }
}

/// Looks at the boss's way as if it were an ordinary one, and harder where nobody else walks.
void Traffic::ExpectBoss(const MapController& battle) {
    const std::vector<const TileBase*> ordinary = WaysOfOrdinaryEnemies(battle);
    for (const Tile* tile : FindLanesOfBosses(battle.GetField())) {
        if (std::ranges::count(ordinary, tile) > 0) {
            cells[tile].walkers += (1.0f - Kept) * usual;
        } else {
            lonelyWay.insert(tile);
        }
    }
}

/// Forgets slowly what was seen, so that the player notices when enemies take another way.
void Traffic::Forget() {
    usual *= Kept;
    for (auto& [cell, seen] : cells)
        seen = {seen.walkers * Kept, seen.fliers * Kept};
}

float Traffic::At(const TileBase& cell, bool withFliers) const {
    constexpr float Most = 2.0f;  // a jam before a trap shouldn't draw all other traps there
    constexpr float WorthOfBoss = 3.0f;
    if (!watchedCells.empty() && !watchedCells.contains(&cell)) return 0.0f;
    const float worthOfBoss = lonelyWay.contains(&cell) ? WorthOfBoss : 0.0f;
    const auto seen = cells.find(&cell);
    if (seen == cells.end()) return worthOfBoss;
    return worthOfBoss +
           std::min((seen->second.walkers + (withFliers ? seen->second.fliers : 0.0f)) / usual, Most);
}
