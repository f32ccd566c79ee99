#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "core/Singleton.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "menu/home/HomeMenuList.h"

/// Runs a second of the home window with everything unlocked. Its buttons are checked ten times, without
/// allocating memory.
static void HomeButtonsForASecond(benchmark::State& state) {
    Scene scene;
    RegisterTypes();
    if (Languages::Codes().empty()) Languages::Load();
    DataManager::Instance().Init();
    PlayerData::Instance().Init();
    PlayerData::Instance().data.missionProgress = 11210;
    auto& buttons = *Instantiate("MenuView", nullptr).FindInChildren<HomeMenuList>();
    RunFrameOf(scene, 1.0 / 60.0);
    std::size_t allocations = 0;
    for (auto _ : state) {
        const std::size_t before = AllocationCount();
        for (int frame = 0; frame < 60; ++frame)
            buttons.OnFrame();
        allocations += AllocationCount() - before;
    }
    state.counters["allocations"] = static_cast<double>(allocations);
    scene.Clear();
    EndSingletons();
}
BENCHMARK(HomeButtonsForASecond);
