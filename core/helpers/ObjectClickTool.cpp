#include "core/helpers/ObjectClickTool.h"

#include <utility>

#include "engine/draw/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/system/Input.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/PointerEvents.h"

void ObjectClickTool::OnFrame() {
    for (const InputEvent& event : Input::Events()) {
        if (event.pointer != 0 || event.button != 0 || Input::PointersDown().size() > 1) continue;
        if (event.kind == InputKind::PointerDown) PointDown(event.position);
        if (event.kind == InputKind::PointerUp) PointUp(event.position, true);
    }
}

void ObjectClickTool::PointDown(Vec2 position) {
    inputPosition = position;
    downObj = FindObjectAt(position);
    startTime = Time().realNow;
}

void ObjectClickTool::PointUp(Vec2 position, bool ignoreTime) {
    constexpr float farthestPixels = 10.0f;
    constexpr double longestSeconds = 0.22;
    const Ref<Object> pressed = std::exchange(downObj, nullptr);
    if (!pressed || pressed.Get() != FindObjectAt(position)) return;
    if (Distance(position, inputPosition) > farthestPixels) return;
    if (ignoreTime || Time().realNow - startTime <= longestSeconds) ClickAction(*pressed);
}

Object* ObjectClickTool::FindObjectAt(Vec2 position) {
    const Camera* camera = FindMainCamera();
    if (!camera || FindElementAt(position)) return nullptr;
    const PhysicsHits hits = Physics::OverlapPoint(camera->ToWorld(position));
    return hits.empty() ? nullptr : &hits.front().collider->GetObject();
}
