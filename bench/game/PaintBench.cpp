#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <functional>
#include <string>
#include <vector>

#include "bench/BenchWindow.h"
#include "bench/Rounds.h"
#include "bench/game/WholeGame.h"
#include "core/boot/GameLoader.h"
#include "core/state/GameManager.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Batcher.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Sprite.h"
#include "menu/MenuView.h"
#include "ui/pages/PageTable.h"
#include "ui/pages/UIManager.h"

// How much of a phone's warmth goes into the picture, on a small and on a large screen. `layers` tells how
// often each pixel is painted: at most 2.1 times, everywhere. `screens` is the processor's time, in that of
// painting the screen once with one picture.

namespace {

/// A screen of any size, in memory, as all benchmarks share one window.
class HiddenScreen {
public:
    explicit HiddenScreen(int width) {
        const int height = width * 13 / 6;
        SetScreenSize({static_cast<float>(width), static_cast<float>(height)});
        glGenFramebuffers(1, &framebuffer);
        glGenRenderbuffers(1, &colors);
        glBindRenderbuffer(GL_RENDERBUFFER, colors);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width, height);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colors);
    }
    ~HiddenScreen() {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glDeleteRenderbuffers(1, &colors);
        glDeleteFramebuffers(1, &framebuffer);
    }

private:
    GLuint framebuffer = 0, colors = 0;
};

/// Paints the whole screen once, as everything else is painted.
class OnePicture {
public:
    void Draw() {
        constexpr Rect Screen{0.0f, 0.0f, 1.0f, 1.0f};
        list.Begin(ScreenSize().x);
        list.AddStretched(sprite, {}, Screen);
        glClear(GL_COLOR_BUFFER_BIT);
        batcher.Draw(list, Screen);
    }

private:
    const Sprite* sprite = FindSprite("pictures/loading");
    DrawList list;
    Batcher batcher;
};

std::clock_t ProcessorTime(const std::function<void()>& draw) {
    const std::clock_t start = std::clock();
    draw();
    glFinish();
    return std::clock() - start;
}

std::clock_t MedianOf(std::vector<std::clock_t>& times) {
    const auto middle = times.begin() + static_cast<std::ptrdiff_t>(times.size() / 2);
    std::ranges::nth_element(times, middle);
    return *middle;
}

/// Draws the same moment again and again, and the one picture in between: on a busy machine, both take
/// longer.
void Draw(benchmark::State& state) {
    const HiddenScreen screen(static_cast<int>(state.range(0)));
    OnePicture picture;
    std::vector<std::clock_t> everything, once;
    // The first pictures load the textures. If the second didn't wait for the first, all later ones would
    // take longer.
    ProcessorTime(DrawEverything);
    ProcessorTime([&] { picture.Draw(); });
    for (auto _ : state) {
        everything.push_back(ProcessorTime(DrawEverything));
        state.PauseTiming();
        once.push_back(ProcessorTime([&] { picture.Draw(); }));
        state.ResumeTiming();
    }
    state.counters["screens"] =
        static_cast<double>(MedianOf(everything)) / static_cast<double>(MedianOf(once));
    state.counters["layers"] = PaintedLayers();
}

void PaintTab(benchmark::State& state, std::string_view tab) {
    WholeGame game(&OpenBenchWindow());
    game.Start();
    game.ClearHome();
    if (!tab.empty()) MenuView::Find()->OpenPanel(tab);
    game.RunAndDraw(60);
    Draw(state);
}

void EnterBattle(WholeGame& game, GameMode mode) {
    GameManager::Instance().gameMode = mode;
    GameManager::Instance().mission = 11007;
    GameLoader::Instance().LoadScenePrg(SceneName::GameScene);
    game.RunAndDraw(10);
    game.RunUntilOpen(UIName::GameView);
}

void PaintBattle(benchmark::State& state, bool isChoosing) {
    WholeGame game(&OpenBenchWindow());
    game.Start();
    EnterBattle(game, GameMode::Mission);
    game.RunUntilOpen(UIName::TrapEditView);
    game.RunAndDraw(60);
    if (!isChoosing) {
        game.Press(UIName::TrapEditView, "closeBtn");
        game.RunAndDraw(60);
        game.Press(UIName::GameView, "StartBtn");
        game.RunAndDraw(60 * 25);
        if (game.IsOpen(UIName::NewUnitTipView)) game.Press(UIName::NewUnitTipView, "newUnitTipClose");
        game.RunAndDraw(60);
    }
    Draw(state);
}

void PaintResult(benchmark::State& state, UIName above) {
    WholeGame game(&OpenBenchWindow());
    game.Start();
    EnterBattle(game, GameMode::Mission);
    game.ShowWithExample(UIName::GameOverView);
    game.RunAndDraw(60 * 5);
    game.ShowWithExample(above);
    game.RunAndDraw(60);
    Draw(state);
}

/// Notes how often a page paints each pixel, once it is still.
class Layers {
public:
    explicit Layers(WholeGame& game) : game(game) {}

    void Note(std::string_view page) {
        game.RunAndDraw(60);
        const double layers = PaintedLayers();
        most = std::max(most, layers);
        if (layers > Limit)
            tooMany += std::string(page) + ' ' + NumberText(static_cast<float>(layers)) + ", ";
    }
    void NoteOpened(UIName page) {
        game.ShowWithExample(page);
        Note(NameOf(page));
        UIManager::Instance().ClosePage(page, true);
    }
    void Report(benchmark::State& state) const {
        state.counters["layers"] = most;
        state.SetLabel(tooMany);
    }

private:
    static constexpr double Limit = 2.1;

    WholeGame& game;
    double most = 0.0;
    std::string tooMany;
};

void AtBothSizes(benchmark::internal::Benchmark* benchmark) {
    benchmark->ArgName("width")->Arg(540)->Arg(1080)->Iterations(Rounds(40));
    benchmark->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
}

}  // namespace

/// Opens every tab and every page, and names those that are painted more often than they may.
static void PaintEveryPage(benchmark::State& state) {
    WholeGame game(&OpenBenchWindow());
    Layers layers(game);
    for (auto _ : state) {
        game.Start();
        game.ClearHome();
        for (const std::string_view tab : WholeGame::Tabs) {
            MenuView::Find()->OpenPanel(tab);
            layers.Note(tab);
        }
        for (const PageRow& page : PageTable) {
            if (!WholeGame::OpensOverHome(page.name)) continue;
            game.ClearHome();
            layers.NoteOpened(page.name);
        }
        EnterBattle(game, GameMode::Mission);
        for (const UIName page : WholeGame::PagesOfLevels)
            layers.NoteOpened(page);
        EnterBattle(game, GameMode::Challenge);
        for (const UIName page : WholeGame::PagesOfEndlessRuns)
            layers.NoteOpened(page);
    }
    layers.Report(state);
}
BENCHMARK(PaintEveryPage)->Iterations(1)->Unit(benchmark::kSecond);

BENCHMARK_CAPTURE(PaintTab, home, "")->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintTab, shop, "ShopView")->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintTab, cards, "CardPanel")->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintTab, heroes, "RolePanelNew")->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintBattle, traps, true)->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintBattle, battle, false)->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintResult, level, UIName::LevelUpView)->Apply(AtBothSizes);
