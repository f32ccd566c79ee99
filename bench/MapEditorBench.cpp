#include <benchmark/benchmark.h>

#include "battle/map/field/Field.h"
#include "core/boot/SceneRegistry.h"
#include "engine/FrameLoop.h"
#include "engine/base/Singleton.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "tools/map_editor/DrawController.h"
#include "tools/map_editor/MapEditorController.h"
#include "tools/map_editor/MapEdits.h"

/// Paints ten cells of a 40 x 40 map in one frame, including the record and its backup.
static void StrokeInTheMapEditor(benchmark::State& state) {
    const Vec2 screenBefore = ScreenSize();
    SetScreenSize({1920.0f, 1080.0f});
    Scene scene;
    OpenScene("MapEditor");
    RunFrameOf(scene, 0.02);
    MapEditorController& editor = *MapEditorController::Instance;
    editor.Edit([](MapDataStruct& map) { MapEdits::ResetSize(map, 40, 40); });
    RunFrameOf(scene, 0.02);
    const auto point = [](InputKind kind, int col) {
        Input::Push({.kind = kind, .position = FindMainCamera()->ToScreen(Field::GetTilePosition(20, col))});
    };
    for (auto _ : state) {
        TileType& paint = editor.Draw->drawTileType;
        paint = paint == TileType::Wall ? TileType::Floor : TileType::Wall;
        point(InputKind::PointerDown, 10);
        for (int col = 11; col < 20; ++col)
            point(InputKind::PointerMove, col);
        point(InputKind::PointerUp, 19);
        RunFrameOf(scene, 0.02);
        if (editor.GetField()->GetTile(20, 15)->tileType != paint) state.SkipWithError("nothing was painted");
    }
    scene.Clear();
    EndSingletons();
    SetScreenSize(screenBefore);
}
BENCHMARK(StrokeInTheMapEditor)->Unit(benchmark::kMillisecond);
