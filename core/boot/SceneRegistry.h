#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Scene.h"

// A scene is built by the class that is registered for its address:
//
//     /// The home of the player between two battles.
//     struct MenuScene {
//         static constexpr std::string_view Address = "Menu";
//         static void Build(Scene& scene);
//     };
//     REGISTER_SCENE(MenuScene)
//
// Without one, the object template of that address is the scene; without that, a plain scene that shows the
// name.
#define REGISTER_SCENE(Type) static_assert(sizeof(Type) > 0)

using SceneBuilder = void (*)(Scene&);
/// Answers with what built the scene before; none: nobody did, and nobody shall.
SceneBuilder AddScene(std::string_view address, SceneBuilder build);
/// Replaces everything but the persistent objects. Not from within a callback of an object: use a task. When
/// it can't be built, the fault is logged and the answer is false.
bool OpenScene(const std::string& address);
/// Leaves only the persistent objects. Not from within a callback either.
void CloseScene();
/// The address of the scene that is there now; empty before the first.
const std::string& ActiveSceneName();

namespace Register {
template <class T>
void SCENE(std::string_view) {
    AddScene(T::Address, &T::Build);
}
}  // namespace Register
