#include "menu/campaign/LevelWaves.h"

#include <algorithm>
#include <stdexcept>

#include "battle/map/waves/SpawnManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Log.h"

namespace {

void AddKind(std::vector<EnemyKind>& kinds, EnemyKind kind) {
    const DataManager& tables = DataManager::Instance();
    const UnitSheet* row = tables.GetUnitSheetByType(kind.type);
    const bool isKnown = std::ranges::any_of(kinds, [&](const EnemyKind& other) {
        return row && tables.GetUnitSheetByType(other.type)->spine == row->spine;
    });
    if (row && !isKnown) kinds.push_back(kind);
}

std::vector<EnemyKind> KindsOf(const std::vector<WaveData>& waves) {
    std::vector<EnemyKind> kinds;
    for (const WaveData& wave : waves) {
        if (wave.HasBoss) AddKind(kinds, {wave.Boss, true});
    }
    for (const WaveData& wave : waves) {
        if (!wave.Spawns) continue;
        for (const SpawnData& spawn : *wave.Spawns)
            AddKind(kinds, {spawn.Type, false});
    }
    return kinds;
}

}  // namespace

LevelWaves LevelWaves::Of(const Levels& level) try {
    const StageWaveData file = ReadWaves(DataManager::Instance().GetWaveData(level.MonsterFile));
    SpawnManager waves;
    waves.Init(level.df, file.title, AllowedUnitSetting::OfTheGame(), file);
    const std::vector<WaveData>& list = waves.GetStageData().Waves;
    return {static_cast<int>(list.size()), KindsOf(list)};
} catch (const std::exception& problem) {
    LogError("waves of level " + std::to_string(level.id) + ": " + problem.what());
    return {};
}
