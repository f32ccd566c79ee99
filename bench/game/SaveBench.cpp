#include <benchmark/benchmark.h>

#include "bench/game/LongTimePlayer.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/system/Preferences.h"

/// Writes the save of a long-time player; measures the time within the frame.
static void WriteSave(benchmark::State& state) {
    DataManager::Instance().Init();
    PlayerData& player = PlayerData::Instance();
    player.Init();
    PlayForYears(player.data);
    for (auto _ : state) {
        player.Save();
        player.SaveNow();
    }
    state.counters["bytes"] = static_cast<double>(player.ToText().size());
    EndSingletons();
}
BENCHMARK(WriteSave)->Unit(benchmark::kMicrosecond);

static void GetDamage(benchmark::State& state) {
    struct Target final : DamageTarget {
        UnitDefence defence;
        UnitDefence* FindDefence() override { return &defence; }
        bool IsDie() const override { return false; }
    };
    std::array<Target, 64> units;
    int hit = 0;
    for (auto _ : state) {
        ++hit;
        benchmark::DoNotOptimize(CalcUtility::GetDamage(units[static_cast<std::size_t>(hit % 64)], 100.0f,
                                                        AttackType::Magic, hit % 29));
    }
}
BENCHMARK(GetDamage);
