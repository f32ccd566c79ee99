#pragma once

#include <cstdint>

#include "battle/map/waves/AllowedUnitSetting.h"
#include "battle/map/waves/StageWaveData.h"
#include "engine/base/Random.h"

/// Makes the waves of a level: those that its file contains, or generated ones, changed by those of the file.
/// It draws from a random generator of its own, so a page that shows a level's waves beforehand shows exactly
/// those that will come:
///
///     SpawnManager waves;
///     waves.Init(level.df, file.title, AllowedUnitSetting::OfTheGame(), file);
///     waves.GetStageData().Waves …
class SpawnManager {
public:
    void Init(float df, std::string title, AllowedUnitSetting setting, const StageWaveData& file);
    /// `Waves` are the waves that come, `allowedUnitTypes` the kinds of units that this level has.
    const StageWaveData& GetStageData() const { return stageData; }
    float DifficultyFactor() const { return difficultyFactor; }

    static int CalculateWaveCount(float df);
    /// Returns the seed that a title stands for; the same on every device.
    static std::uint32_t HashOf(std::string_view title);

private:
    using Pool = std::vector<UnitType>;
    using Spawns = std::vector<SpawnData>;
    struct Stage;

    std::vector<WaveData> generateWaveData(float df, const StageWaveData& file);
    Spawns generateWave(int waveNumber, int finalWaveNumber, float df, int xpValue,
                        std::vector<int> spawnPercentagePerRoute, const Pool& allowedUnitTypes);
    // How a wave is composed
    SpawnData ComposeGroup(const Stage& stage, int xpValue, int route);
    UnitType DrawType(const Stage& stage);
    void AddFillers(Spawns& groups, const Stage& stage);
    void AddFiller(Spawns& groups, const AllowedUnitMinMax& filler, int mainCount);
    void AddElite(Spawns& groups, const Stage& stage);
    bool IsElite(UnitType type) const;
    int CostOf(UnitType type) const;
    int CalcDifficultyFactorModifiedExperience(std::int64_t value) const;
    UnitType GetRandomHighestTierUnitType(const Pool& unitTypes);

    StageWaveData stageData;
    AllowedUnitSetting allowedUnitSetting;
    Random randomGenerator;
    float difficultyFactor = 0.0f;
};

namespace Tools {
/// For designers: returns a line for each wave with its kinds of enemies, their rows and numbers.
std::string PreviewSpawnData(const SpawnManager& spawnManager);
}  // namespace Tools
