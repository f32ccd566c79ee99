#pragma once

#include <vector>

#include "battle/RageStatuType.h"
#include "battle/map/waves/StageWaveData.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"

class MapController;
class Unit;
struct UnitSheet;

/// Places the units of one wave, one after the other, then destroys itself. Each wave has its own, so that
/// several can come at once.
class SpawnController final : public Component {
public:
    /// Makes the list of the wave's units: the written ones in random order, then those that rage adds, then
    /// the boss.
    void Init(MapController& controller, int wave);
    /// Begins to place them: the first at once, each other after its `Interval`.
    void PreSpawnMonster() { SpawnAll(); }
    /// Returns how many seconds the whole wave takes.
    float GetSpawnTime() const;

private:
    Routine SpawnAll();
    void SpawnMonster(const SpawnData& spawn);
    Unit* Place(const UnitSheet& sheet, int route);
    void Meet(Unit& unit);
    void MatchShuffle(const std::vector<SpawnData>& spawns);
    void MatchRage();
    void MatchBoss(const WaveData& wave);

    MapController* mc = nullptr;
    int rageLevel = 0;
    std::vector<RageStatuType> rageStatuTypes;
    std::vector<SpawnData> spawnDatas;
};
