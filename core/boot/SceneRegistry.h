#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Scene.h"

// A scene is built by the class that is registered for its address:
//
//     /// The player's home between two battles.
//     struct MenuScene {
//         static constexpr std::string_view Address = "Menu";
//         static void Build(Scene& scene);
//     };
//     REGISTER_SCENE(MenuScene)
//
// Without such a class, the object template of that address is the scene.
#define REGISTER_SCENE(Type) static_assert(sizeof(Type) > 0)

using SceneBuilder = void (*)(Scene&);
/// Registers a function that builds the scene. Returns the one that was registered before, or null. Null for
/// `build` removes it.
SceneBuilder AddScene(std::string_view address, SceneBuilder build);
/// Replaces everything but the persistent objects. Don't call it from a callback of an object; use a task.
/// When the scene can't be built, logs the fault and returns false.
bool OpenScene(const std::string& address);
/// Removes everything but the persistent objects. Don't call it from a callback of an object either.
void CloseScene();
/// Returns the address of the current scene; empty before the first one.
const std::string& ActiveSceneName();

namespace Register {
template <class T>
void SCENE(std::string_view) {
    AddScene(T::Address, &T::Build);
}
}  // namespace Register
