#pragma once

#include "core/boot/SceneRegistry.h"

// The scenes that `./play --scene NAME` opens and the game itself never does.

struct MapEditorScene {
    static constexpr std::string_view Address = "MapEditor";
    static void Build(Scene& scene);
};
REGISTER_SCENE(MapEditorScene);

struct SpawnEditorScene {
    static constexpr std::string_view Address = "SpawnEditor";
    static void Build(Scene& scene);
};
REGISTER_SCENE(SpawnEditorScene);

/// A battle on the map that the editor has kept.
struct MapDemoScene {
    static constexpr std::string_view Address = "MapDemo";
    static void Build(Scene& scene);
};
REGISTER_SCENE(MapDemoScene);

/// A battle with a block of units that stand still.
struct MoveDemoScene {
    static constexpr std::string_view Address = "MoveDemo";
    static void Build(Scene& scene);
};
REGISTER_SCENE(MoveDemoScene);

struct TestBattleScene {
    static constexpr std::string_view Address = "TestBattle";
    static void Build(Scene& scene);
};
REGISTER_SCENE(TestBattleScene);

struct TestTrapScene {
    static constexpr std::string_view Address = "TestTrap";
    static void Build(Scene& scene);
};
REGISTER_SCENE(TestTrapScene);

struct TestLaserScene {
    static constexpr std::string_view Address = "TestLaser";
    static void Build(Scene& scene);
};
REGISTER_SCENE(TestLaserScene);

struct TestFrameWaitScene {
    static constexpr std::string_view Address = "TestFrameWait";
    static void Build(Scene& scene);
};
REGISTER_SCENE(TestFrameWaitScene);

/// Brings the downloadable content up to date.
struct LauncherScene {
    static constexpr std::string_view Address = "Launcher";
    static void Build(Scene& scene);
};
REGISTER_SCENE(LauncherScene);
