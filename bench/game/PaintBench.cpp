#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <ctime>
#include <map>

#include "bench/BenchWindow.h"
#include "bench/game/WholeGame.h"
#include "core/boot/GameLoader.h"
#include "core/state/GameManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "menu/MenuView.h"
#include "ui/pages/UIManager.h"

// How much of a phone's warmth goes into the picture, on a small and on a large screen. `layers` tells how
// often each pixel is painted: at most 2.1 times, everywhere. `screens` is the processor's time, in that of
// painting the screen once with one picture. That runs first, so the filter must let it through.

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

/// Draws the same moment again and again. Returns the processor's time for one picture.
double DrawAgain(benchmark::State& state) {
    const HiddenScreen screen(static_cast<int>(state.range(0)));
    DrawEverything();  // the first picture loads the textures
    glFinish();
    const std::clock_t start = std::clock();
    for (auto _ : state) {
        DrawEverything();
        glFinish();
    }
    const std::clock_t spent = std::clock() - start;
    state.counters["layers"] = PaintedLayers();
    return static_cast<double>(spent) / static_cast<double>(state.iterations());
}

std::map<std::int64_t, double> onceByWidth;

void Compare(benchmark::State& state) {
    state.counters["screens"] = DrawAgain(state) / onceByWidth[state.range(0)];
}

void PaintTab(benchmark::State& state, std::string_view tab) {
    WholeGame game(&OpenBenchWindow());
    game.Start();
    game.ClearHome();
    if (!tab.empty()) MenuView::Find()->OpenPanel(tab);
    game.RunAndDraw(60);
    Compare(state);
}

void PaintBattle(benchmark::State& state, bool isChoosing) {
    WholeGame game(&OpenBenchWindow());
    game.Start();
    GameManager::Instance().gameMode = GameMode::Mission;
    GameManager::Instance().mission = 11007;
    GameLoader::Instance().LoadScenePrg(SceneName::GameScene);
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
    Compare(state);
}

void AtBothSizes(benchmark::internal::Benchmark* benchmark) {
    benchmark->ArgName("width")->Arg(540)->Arg(1080);
    benchmark->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
}

}  // namespace

static void PaintScreenOnce(benchmark::State& state) {
    OpenBenchWindow();
    Scene scene;
    scene.Create("camera").Add<Camera>().size = 10.0f;
    SpriteRenderer& picture = scene.Create("picture").Add<SpriteRenderer>();
    picture.sprite = FindSprite("pictures/loading");
    picture.fit = SpriteFit::Stretched;
    picture.size = {20.0f, 20.0f};
    onceByWidth[state.range(0)] = DrawAgain(state);
}
BENCHMARK(PaintScreenOnce)->Apply(AtBothSizes);

BENCHMARK_CAPTURE(PaintTab, home, "")->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintTab, shop, "ShopView")->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintTab, cards, "CardPanel")->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintTab, heroes, "RolePanelNew")->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintBattle, traps, true)->Apply(AtBothSizes);
BENCHMARK_CAPTURE(PaintBattle, battle, false)->Apply(AtBothSizes);
