#pragma once

#include <functional>

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class Camera;
class Field;

/// Moves the battle's camera: the view of the whole map at the start, dragging and pinching, and flights to a
/// place. Turns a short tap into one on a tile.
class CameraMove final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::Camera;
    static constexpr float ClickMoveTime = 0.15f;

    /// Shows the whole map, then comes closer and opens what the mode begins with.
    void Init(Field& battlefield);
    /// After the grid has changed its size.
    void MatchField();
    void SetMapBounds();
    void MatchPostition();
    /// Looks at a map piece at once.
    void ViewMapCell(Vec2 target);
    /// In real seconds; the player can't move the camera meanwhile.
    void MoveToTarget(Vec2 target, float seconds, std::function<void()> done = {});
    void SetFollowTarget(Object* target) { followTarget = target; }
    void Zoom(float increment);

    Ref<Object> followTarget;
    bool isPlayAnimation = false;  // a scripted move runs

    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    void ViewMap();
    void ViewOver();
    void TouchTile(Vec2 screenPoint);

    Camera* camera = nullptr;
    Field* field = nullptr;
};
