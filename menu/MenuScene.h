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
    Routine OpenHome();
    static void MatchSound();
    /// Loads the templates of the player's traps, so that the next battle can begin without waiting for them.
    static Task<> ReadTrapsAhead();
};
