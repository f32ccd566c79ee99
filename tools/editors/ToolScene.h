#pragma once

#include <functional>
#include <string>
#include <string_view>

class Object;
class Scene;

/// Functions that the scenes for designers and developers share.
namespace ToolScene {

/// Loads tables and texts, and makes sure that the player's record is never written from now on.
void PrepareTools();
/// Does the same, adds sounds, pools and a camera, and then makes the scene from the template of that name.
Object& Build(Scene& scene, std::string_view name);
/// Is true for scenes that are used with mouse and keyboard and need a wide window.
bool IsWide(std::string_view address);
/// Logs a problem, and tells it on the screen in the designer's language.
void Tell(const std::string& problem);
/// Runs the step. When it throws, tells the reason and returns false.
bool Try(const std::function<void()>& step);

}  // namespace ToolScene
