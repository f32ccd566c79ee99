#pragma once

#include <functional>
#include <optional>
#include <span>

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class Camera;
class Field;
class Tile;
struct InputEvent;

/// Moves the battle's camera: the view of the whole map at the start, dragging and pinching, and flights to a
/// place. Also turns a short touch into a tap on a tile.
class CameraMove final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::Camera;
    static constexpr float ClickMoveTime = 0.15f;

    /// Shows the whole map, then moves closer and calls `viewOver`.
    void Init(Field& battlefield, std::function<void()> viewOver);
    /// Must be called when the grid has changed its size.
    void MatchField() { MatchPostition(); }
    /// Moves the view back within its bounds.
    void MatchPostition();
    /// Looks at a map piece at once, without a flight.
    void ViewMapCell(Vec2 target);
    /// Flies to a view in which the battle's page covers neither a gate nor the enemies' way.
    void ViewTheWay();
    /// Takes `seconds` of real time, during which the player can't move the camera.
    void MoveToTarget(Vec2 target, float seconds, std::function<void()> done = {});
    void SetFollowTarget(Object* target) { followTarget = target; }
    void Zoom(float increment);

    Ref<Object> followTarget;
    bool isPlayAnimation = false;  // a flight is under way
    bool isSkillDragged = false;   // a skill is being dragged: other fingers neither move the map nor tap it

    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    struct Touch {
        int pointer;
        Vec2 start;  // the point of the map that the finger holds
        float seconds = 0.0f;
        float distance = 0.0f;  // how far the map was dragged
    };

    struct View {
        Vec2 middle;
        float size = 0.0f;
    };

    void ViewMap(std::function<void()> viewOver);
    View ShowingTheWay(View wanted) const;
    View Framing(std::span<Tile* const> lanes, View wanted, float coveredAbove) const;
    void FlyTo(View view, float seconds, std::function<void()> done);
    void ReadInput();
    void Press(const InputEvent& event);
    void Release(const InputEvent& event);
    void Drag(Vec2 finger);
    void Pinch(Vec2 first, Vec2 second);
    void Glide();
    void SpringBack();
    void TouchTile(Vec2 point);
    Vec2 MapSize() const;
    /// Returns the nearest position at which a view of that size stays within the bounds.
    Vec2 WithinBounds(Vec2 position, float size) const;

    Camera* camera = nullptr;
    Field* field = nullptr;
    float zoomMax = 8.0f;
    std::optional<Touch> touch;
    double doubledTapEnd = 0.0;  // real time; until then taps are ignored, after one on a boulder
    float pinchDistance = 0.0f;  // pixels between two fingers; 0 unless two are down
    Vec2 speed;                  // of the view, in world units a second; it glides on after a drag
    float smallSeconds = 0.0f;   // how long the view has been closer than `ZoomMin`
};
