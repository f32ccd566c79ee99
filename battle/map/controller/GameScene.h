#pragma once

#include <string_view>

#include "core/boot/SceneRegistry.h"

/// The scene in which the battle of `GameManager::mission` is played.
struct GameScene {
    static constexpr std::string_view Address = "GameScene";
    static void Build(Scene& scene);
};
REGISTER_SCENE(GameScene);
