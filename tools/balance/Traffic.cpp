#include "tools/balance/Traffic.h"

#include <algorithm>
#include <set>
#include <vector>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/Lanes.h"
#include "battle/map/waves/SpawnManager.h"
#include "battle/units/Unit.h"
#include "tools/balance/Ways.h"

namespace {

constexpr float Kept = 0.99f;  // of what was seen half a second ago

/// Finds the ways on which anybody but a boss comes, those that are shared more than once.
std::vector<const TileBase*> WaysOfOrdinaryEnemies(const MapController& battle) {
    const Field& field = battle.GetField();
    std::set<int> routes;
    for (const WaveData& wave : battle.spawnManager->GetStageData().Waves) {
        for (const SpawnData& spawn : *wave.Spawns)
            routes.insert(spawn.Route);
    }
    std::vector<const TileBase*> cells;
    for (const int route : routes) {
        if (!field.IsRouteExists(route)) continue;
        for (const Tile* gate : field.GetRouteInfo(route).StartingPoints)
            std::ranges::copy(FindWay(*gate), std::back_inserter(cells));
    }
    return cells;
}

/// Is true from two waves before a boss's own until he has come.
bool IsBossNear(const MapController& battle) {
    constexpr int WavesAhead = 3;
    const std::vector<WaveData>& waves = battle.spawnManager->GetStageData().Waves;
    const auto next = waves.begin() + std::min<std::ptrdiff_t>(battle.waveNum, std::ssize(waves));
    const auto last = next + std::min<std::ptrdiff_t>(WavesAhead, waves.end() - next);
    return std::any_of(next, last, [](const WaveData& wave) { return wave.HasBoss; });
}

}  // namespace

void Traffic::Expect(const MapController& battle) {
    constexpr float Expected = 30.0f;
    const Field& field = battle.GetField();
    cells.clear();
    float most = Expected;
    const std::vector<Tile*> lanes = FindLanes(field);
    for (const TileBase* tile : seesBosses ? std::vector<const TileBase*>(lanes.begin(), lanes.end())
                                           : WaysOfOrdinaryEnemies(battle))
        most = std::max(most, cells[tile].walkers += Expected);
    usual = most;
    wayLength = static_cast<float>(std::max<std::size_t>(cells.size(), 1));
    mapCells = field.Width() * field.Height();
    if (watched != Stretch{}) FindWatchedCells(field);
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
    if (!battle.AllUnit().empty()) {
        Forget();
        if (seesBosses && IsBossNear(battle)) ExpectBoss(field);
    }
    for (Unit* unit : battle.AllUnit()) {
        if (!seesBosses && unit->IsBoss()) continue;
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

/// Looks at the boss's way as if it were an ordinary one.
void Traffic::ExpectBoss(const Field& field) {
    for (const Tile* tile : FindLanesOfBosses(field))
        cells[tile].walkers += (1.0f - Kept) * usual;
}

/// Forgets slowly what was seen, so that the player notices when enemies take another way.
void Traffic::Forget() {
    usual *= Kept;
    for (auto& [cell, seen] : cells)
        seen = {seen.walkers * Kept, seen.fliers * Kept};
}

float Traffic::At(const TileBase& cell, bool withFliers) const {
    constexpr float Most = 2.0f;  // a jam before a trap shouldn't draw all other traps there
    const auto seen = cells.find(&cell);
    if (seen == cells.end() || (!watchedCells.empty() && !watchedCells.contains(&cell))) return 0.0f;
    return std::min((seen->second.walkers + (withFliers ? seen->second.fliers : 0.0f)) / usual, Most);
}
