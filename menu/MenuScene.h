#pragma once

#include "core/boot/SceneRegistry.h"
#include "engine/time/Tasks.h"

/// The player's home between two battles.
struct MenuScene {
    static constexpr std::string_view Address = "Menu";
    static void Build(Scene& scene);
};
REGISTER_SCENE(MenuScene);

/// Starts what the menu needs and opens the home window.
class Menu final : public Component {
public:
    void OnCreate() override;

private:
    static void MatchSound();
    /// The next battle begins at once when its traps are there already.
    static Task<> ReadTrapsAhead();
};
