#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "bench/game/WholeGame.h"
#include "menu/MenuView.h"
#include "menu/home/HomeMenuList.h"

/// Runs a second of the home window with everything unlocked. Its buttons are checked ten times, without
/// allocating memory.
static void HomeButtonsForASecond(benchmark::State& state) {
    WholeGame game(nullptr);
    game.Start();
    game.ClearHome();
    auto& buttons = *MenuView::Find()->GetObject().FindInChildren<HomeMenuList>();
    std::size_t allocations = 0;
    for (auto _ : state) {
        const std::size_t before = AllocationCount();
        for (int frame = 0; frame < 60; ++frame)
            buttons.OnFrame();
        allocations += AllocationCount() - before;
    }
    state.counters["allocations"] = static_cast<double>(allocations);
}
BENCHMARK(HomeButtonsForASecond);
