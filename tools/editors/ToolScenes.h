#pragma once

#include "core/boot/SceneRegistry.h"

// Scenes that only `./play --scene NAME` opens; players never see them.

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

/// A battle on the map that was last edited in the map editor.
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

/// Downloads the latest content.
struct LauncherScene {
    static constexpr std::string_view Address = "Launcher";
    static void Build(Scene& scene);
};
REGISTER_SCENE(LauncherScene);
