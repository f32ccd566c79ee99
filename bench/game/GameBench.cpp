#include <benchmark/benchmark.h>

#include <span>

#include "bench/Allocations.h"
#include "bench/BenchWindow.h"
#include "bench/Rounds.h"
#include "bench/game/Slowest.h"
#include "bench/game/WholeGame.h"
#include "core/boot/GameLoader.h"
#include "core/state/GameManager.h"
#include "engine/scene/Template.h"
#include "engine/system/Memory.h"
#include "engine/system/Window.h"
#include "menu/MenuView.h"
#include "ui/pages/PageTable.h"
#include "ui/pages/UIManager.h"

// What makes the game light enough for a phone. Run each in a process of its own, as the game is:
//     benchmarks --benchmark_filter=StartToHome

namespace {

void OpenInBattle(WholeGame& game, GameMode mode, std::span<const UIName> names, Slowest& pages) {
    GameManager::Instance().gameMode = mode;
    GameManager::Instance().mission = 11001;
    GameLoader::Instance().LoadScenePrg(SceneName::GameScene);
    game.RunAndDraw(10);
    game.RunUntilOpen(UIName::GameView);
    for (const UIName page : names) {
        UIManager::Instance().ClosePage(page, true);
        game.RunFrame();
        ForgetTemplates();
        pages.Measure(NameOf(page), [&] { game.ShowWithExample(page); });
    }
}

}  // namespace

/// Starts the game: opens the window, shows the loading page and draws the home window's first picture.
/// Should take less than 500 ms.
static void StartToHome(benchmark::State& state) {
    UseLargeMemoryPages();
    for (auto _ : state) {
        Window& window = OpenBenchWindow();
        if (window.IsDrawnByProcessor()) FetchHeapForGraphics();
        state.PauseTiming();
        WholeGame game(&window);
        state.ResumeTiming();
        game.Start();
    }
}
BENCHMARK(StartToHome)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Opens each tab and each page for the first time, without drawing. The longest should take less than 16 ms.
static void OpenEveryPage(benchmark::State& state) {
    WholeGame game(nullptr);
    game.Start();
    game.ClearHome();
    Slowest pages;
    for (auto _ : state) {
        for (const std::string_view tab : WholeGame::Tabs) {
            pages.Measure(tab, [&] {
                MenuView::Find()->OpenPanel(tab);
                game.RunFrame();
            });
        }
        for (const PageRow& page : PageTable) {
            if (!WholeGame::OpensOverHome(page.name)) continue;
            game.ClearHome();
            pages.Measure(NameOf(page.name), [&] { game.ShowWithExample(page.name); });
        }
        OpenInBattle(game, GameMode::Mission, WholeGame::PagesOfLevels, pages);
        OpenInBattle(game, GameMode::Challenge, WholeGame::PagesOfEndlessRuns, pages);
    }
    pages.Report(state);
}
BENCHMARK(OpenEveryPage)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Runs ten seconds in which the player does nothing, and draws some of the frames. Only work that is done
/// every ten seconds, such as saving the time played, may allocate memory.
static void SteadyHome(benchmark::State& state) {
    WholeGame game(&OpenBenchWindow());
    game.Start();
    game.ClearHome();
    for (int second = 0; second < 10; ++second)
        game.RunAndDraw(60);
    int allocatingFrames = 0;
    int frame = 0;
    for (auto _ : state) {
        const std::size_t before = AllocationCount();
        game.RunFrame();
        if (++frame % 60 == 0) game.Draw();
        allocatingFrames += AllocationCount() != before;
    }
    state.counters["allocatingFrames"] = allocatingFrames;
}
BENCHMARK(SteadyHome)->Iterations(Rounds(600))->Unit(benchmark::kMillisecond);
