#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/TrapTrade.h"
#include "bench/BenchWindow.h"
#include "bench/game/WholeGame.h"
#include "core/boot/GameLoader.h"
#include "core/state/GameManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/system/Window.h"
#include "menu/MenuView.h"
#include "ui/pages/UIManager.h"

// How much of a phone's warmth goes into the picture. `layers` tells how often each pixel is painted: at
// most 2.3 times at home and in the menu, 3 in a battle, 4.5 where traps are chosen.

namespace {

/// Draws the same moment again and again.
void DrawAgain(benchmark::State& state) {
    DrawEverything();  // the first picture loads the textures
    glFinish();
    for (auto _ : state) {
        DrawEverything();
        glFinish();
    }
    state.counters["layers"] = PaintedLayers();
}

void PaintTab(benchmark::State& state, std::string_view tab) {
    WholeGame game(&OpenBenchWindow());
    game.Start();
    game.ClearHome();
    if (!tab.empty()) MenuView::Find()->OpenPanel(tab);
    game.RunAndDraw(60);
    DrawAgain(state);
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
    DrawAgain(state);
}

}  // namespace

/// Paints the whole screen once, with one picture: what the others are compared with.
static void PaintScreenOnce(benchmark::State& state) {
    OpenBenchWindow();
    Scene scene;
    scene.Create("camera").Add<Camera>().size = 10.0f;
    SpriteRenderer& picture = scene.Create("picture").Add<SpriteRenderer>();
    picture.sprite = FindSprite("pictures/loading");
    picture.fit = SpriteFit::Stretched;
    picture.size = {20.0f, 20.0f};
    DrawAgain(state);
}
BENCHMARK(PaintScreenOnce)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

BENCHMARK_CAPTURE(PaintTab, home, "")->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(PaintTab, shop, "ShopView")
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(PaintTab, cards, "CardPanel")
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(PaintBattle, traps, true)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(PaintBattle, battle, false)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();
