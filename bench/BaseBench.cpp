#include <benchmark/benchmark.h>

#include "engine/base/Ref.h"

static void CheckRef(benchmark::State& state) {
    const Referable thing;
    const Ref<const Referable> ref(&thing);
    for (auto _ : state)
        benchmark::DoNotOptimize(ref.Get());
}
BENCHMARK(CheckRef);
