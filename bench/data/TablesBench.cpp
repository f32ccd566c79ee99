#include <benchmark/benchmark.h>

#include "data/tables/TBDataManager.h"
#include "engine/base/Log.h"

static void LoadAllTables(benchmark::State& state) {
    SetLogLevel(LogLevel::Warning);
    for (auto _ : state) {
        TBDataManager tables;
        tables.Load();
        benchmark::DoNotOptimize(tables);
    }
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);
