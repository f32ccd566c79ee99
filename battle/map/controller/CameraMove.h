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
/// place. Turns a short tap into one on a tile.
class CameraMove final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::Camera;
    static constexpr float ClickMoveTime = 0.15f;

    /// Shows the whole map, then comes closer and tells `viewOver`.
    void Init(Field& battlefield, std::function<void()> viewOver);
    /// After the grid has changed its size.
    void MatchField() { MatchPostition(); }
    /// Back within the bounds.
    void MatchPostition();
    /// Looks at a map piece at once.
    void ViewMapCell(Vec2 target);
    /// Flies to where the page covers neither a gate nor the way.
    void ViewTheWay();
    /// Takes real seconds; the player can't move the camera meanwhile.
    void MoveToTarget(Vec2 target, float seconds, std::function<void()> done = {});
    void SetFollowTarget(Object* target) { followTarget = target; }
    void Zoom(float increment);

    Ref<Object> followTarget;
    bool isPlayAnimation = false;  // a scripted move runs
    bool isSkillDragged = false;   // other fingers neither move the map nor tap it meanwhile

    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    struct Touch {
        int pointer;
        Vec2 start;  // the place on the map that the finger holds
        float seconds = 0.0f;
        float distance = 0.0f;  // that the map was dragged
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
    /// The nearest place where a view of that size may be.
    Vec2 WithinBounds(Vec2 position, float size) const;

    Camera* camera = nullptr;
    Field* field = nullptr;
    float zoomMax = 8.0f;
    std::optional<Touch> touch;
    double doubledTapEnd = 0.0;  // real time; after a tap on a boulder
    float pinchDistance = 0.0f;  // pixels between two fingers; 0 while there aren't two
    Vec2 speed;                  // of the view, which glides on after a drag
    float smallSeconds = 0.0f;   // for which the view has been closer than it may stay
};
