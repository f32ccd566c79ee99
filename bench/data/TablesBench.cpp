#include <benchmark/benchmark.h>

#include "data/tables/TBDataManager.h"
#include "engine/base/Log.h"
#include "engine/base/Registration.h"

static void LoadAllTables(benchmark::State& state) {
    SetLogLevel(LogLevel::Warning);
    if (SheetTypes().empty()) RegisterTypes();
    for (auto _ : state) {
        TBDataManager tables;
        tables.Load();
        benchmark::DoNotOptimize(tables);
    }
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);
