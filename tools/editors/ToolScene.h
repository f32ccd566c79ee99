#pragma once

#include <functional>
#include <string_view>

class Object;
class Scene;

/// What the scenes of designers and developers share.
namespace ToolScene {

/// Tables and texts are there, and from now on the player's record is never written.
void PrepareTools();
/// The same, with sounds, pools and a camera; then the template of that name is the scene.
Object& Build(Scene& scene, std::string_view name);
/// Those for mouse and keys want a wide window.
bool IsWide(std::string_view address);
/// False, and a line in the log, when the step met something that makes no sense.
bool Try(const std::function<void()>& step);

}  // namespace ToolScene
