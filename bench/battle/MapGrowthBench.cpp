#include <benchmark/benchmark.h>

#include "battle/modes/endless/MapCellController.h"
#include "bench/Rounds.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "engine/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/time/Tween.h"

/// Adds the last of eleven pieces to an endless challenge, each the largest there is. There are only ten
/// rounds, because the battle is paused and the physics remembers every move until its next step.
static void GrowingTheLargestMap(benchmark::State& state) {
    Scene scene;
    PlayerData::Instance().Init();
    DataManager::Instance().Init();
    GameManager::Instance().gameMode = GameMode::Challenge;
    OpenScene("GameScene");
    for (int frame = 0; frame < 3; ++frame)
        RunFrameOf(scene, 0.02);
    const MapCell piece = MapCell::Load(DataManager::Instance().GetRowDataList<MapCellSheet>().back());
    MapCellController map;
    for (int i = 0; i < 10; ++i) {
        map.AddMapCell(piece);
        map.ConfirmChange();
    }
    for (auto _ : state) {
        map.AddMapCell(piece);
        state.PauseTiming();
        map.UndoChange();
        state.ResumeTiming();
    }
    scene.Clear();
    EndAllSequences();
    KillAllTweens();
    EndSingletons();
}
BENCHMARK(GrowingTheLargestMap)->Iterations(Rounds(10))->Unit(benchmark::kMillisecond);
