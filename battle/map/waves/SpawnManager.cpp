#include "battle/map/waves/SpawnManager.h"

#include <algorithm>
#include <numeric>

#include "battle/map/MapConstants.h"
#include "battle/map/waves/Map.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Json.h"
#include "engine/base/Numbers.h"

// Which waves there are, and what each is worth. SpawnManagerCompose.cpp spends it on units.

namespace {

constexpr int MostWaves = 500;

/// Returns the kinds of the written waves, in the order in which they first come.
std::vector<UnitType> GenerateAllowedUnitList(const std::vector<WaveData>& waves) {
    std::vector<UnitType> types;
    for (const WaveData& wave : waves) {
        for (const SpawnData& spawn : *wave.Spawns) {
            for (const UnitType type : spawn.Types.empty() ? std::vector{spawn.Type} : spawn.Types) {
                if (std::ranges::find(types, type) == types.end()) types.push_back(type);
            }
        }
    }
    return types;
}

/// Returns what the units of each wave are worth together.
std::vector<float> ExperienceCurve(float df, int waveCount) {
    const float total = static_cast<float>(
        std::min<std::int64_t>(RoundHalfEven64(1000.0f * df + 1000.0f * df * df + 150.0f * df * df * df +
                                               20.0f * df * df * df * df) +
                                   100,
                               std::numeric_limits<std::int32_t>::max()));
    const float growth = std::min(0.0001f * df + 1.0005f, 1.005f);
    std::vector<float> curve = {1000.0f};
    while (static_cast<int>(curve.size()) < waveCount)
        curve.push_back(5.0f * df + 500.0f + 0.01f * df * df + growth * curve.back());
    const float sum = std::accumulate(curve.begin(), curve.end(), 0.0f);
    for (float& experience : curve)
        experience = experience / sum * total;
    return curve;
}

void Append(std::vector<SpawnData>& list, const std::vector<SpawnData>& more) {
    list.insert(list.end(), more.begin(), more.end());
}

/// Changes a generated wave as the file says for its number.
void ApplyWritten(WaveData& wave, const std::vector<WaveData>& written) {
    const int number = wave.Wave;
    for (const WaveData& change : written) {
        if (change.Wave != number) continue;
        if (change.HasBoss) {
            wave.HasBoss = true;
            wave.Boss = change.Boss;
            wave.BossRoute = change.BossRoute;
        }
        if (change.ReplaceGeneratedWave) {
            wave.Spawns = change.Spawns;
            return;
        }
        if (change.AppendToGeneratedWave) {
            Append(*wave.Spawns, *change.Spawns);
        } else {
            WaveData taken = change;
            Append(*taken.Spawns, *wave.Spawns);
            wave = std::move(taken);
        }
    }
}

}  // namespace

AllowedUnitSetting AllowedUnitSetting::OfTheGame() {
    return FromJson<AllowedUnitSetting>(std::string(MapConstants::ConfigText));
}

void SpawnManager::Init(float df, std::string title, AllowedUnitSetting setting, const StageWaveData& file) {
    if (title == "Random") title = std::to_string(GameRandom().Range(0, 9999999));
    const std::uint32_t seed = HashOf(title);
    difficultyFactor = df;
    allowedUnitSetting = std::move(setting);
    randomGenerator.Seed(seed);
    stageData = file;
    if (file.UseOriginalWaves) {
        if (!file.allowedUnitTypes) stageData.allowedUnitTypes = GenerateAllowedUnitList(file.Waves);
        return;
    }
    if (!file.allowedUnitTypes) {
        stageData.allowedUnitTypes = Map::GenerateAllowedUnitTypesBySettings(
            df, seed, allowedUnitSetting.UnitSetting, allowedUnitSetting.DifficultyFactorList);
    }
    stageData.Waves = generateWaveData(df, file);
}

int SpawnManager::CalculateWaveCount(float df) {
    return std::min(RoundHalfEven(4.0f * df) + 7, MostWaves);
}

std::uint32_t SpawnManager::HashOf(std::string_view title) {
    std::uint32_t hash = 2166136261u;
    for (const char letter : title)
        hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    return hash;
}

std::vector<WaveData> SpawnManager::generateWaveData(float df, const StageWaveData& file) {
    const int ownCount = CalculateWaveCount(df);
    const int count = file.MaxWaveCount != 0 ? std::min(file.MaxWaveCount, MostWaves) : ownCount;
    const std::vector<float> experience = ExperienceCurve(df, std::max(ownCount, count));
    std::vector<WaveData> waves;
    for (int number = 1; number <= count; ++number) {
        const auto shares =
            std::ranges::find(file.Waves.rbegin(), file.Waves.rend(), number, &WaveData::Wave);
        WaveData& wave = waves.emplace_back();
        wave.Wave = number;
        wave.Spawns = generateWave(
            number, count, df, RoundHalfEven(experience[static_cast<std::size_t>(number - 1)]),
            shares == file.Waves.rend() ? std::vector<int>()
                                        : shares->SpawnPercentagePerRoute.value_or(std::vector<int>()),
            *stageData.allowedUnitTypes);
    }
    for (WaveData& wave : waves)
        ApplyWritten(wave, file.Waves);
    return waves;
}

std::string Tools::PreviewSpawnData(const SpawnManager& spawnManager) {
    const std::vector<WaveData>& waves = spawnManager.GetStageData().Waves;
    std::string text = "\n总波数: " + std::to_string(waves.size()) + "\n";
    for (WaveData wave : waves) {
        if (wave.HasBoss) wave.Spawns->emplace_back().Type = wave.Boss;
        text += "第" + std::to_string(wave.Wave) + "波  :  ";
        for (const auto& [type, count] : wave.CountKinds()) {
            if (const UnitSheet* row = DataManager::Instance().GetUnitSheetByType(type))
                text += row->name + "(" + std::to_string(row->id) + ") [" + std::to_string(count) + "] ";
        }
        text += "\n";
    }
    return text;
}
