#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class Camera;
class Field;
class Tile;
struct InputEvent;

/// Moves the battle's camera: the view of the whole map at the start, dragging and pinching, and flights to a
/// place. Also turns a short touch into a tap on a tile.
///
/// Where the camera flies by itself to show something, the player's own view comes back afterwards:
///
///     camera.LookAt(tile.GetObject().Position(), 0.3f);  // a page about the tile opens
///     camera.LookBack();                                 // and closes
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
    /// Looks at a map piece that is being tried out, at once and without a flight.
    void ViewMapCell(const Rect& piece);
    /// Flies to a view in which the battle's page covers neither the portal nor a gate nor the enemies' way.
    void ViewTheWay();
    /// Must be called when a wave begins. Shows the way, unless the player has chosen another view.
    void OnWaveStart();
    /// Takes `seconds` of real time, during which the player can't move the camera.
    void MoveToTarget(Vec2 target, float seconds, std::function<void()> done = {});
    /// Does the same, and remembers what the player saw until then.
    void LookAt(Vec2 target, float seconds, std::function<void()> done = {});
    /// Flies back to what the player saw before `LookAt`.
    void LookBack();
    void SetFollowTarget(Object* target) { followTarget = target; }
    void Zoom(float increment);

    Ref<Object> followTarget;
    bool isPlayAnimation = false;  // a flight is under way
    bool isSkillDragged = false;   // a skill is being dragged: other fingers neither move the map nor tap it

    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    struct View {
        Vec2 middle;
        float size = 0.0f;
    };

    struct Touch {
        int pointer;
        Vec2 start;  // the point of the map that the finger holds
        Vec2 place;  // on the screen, where it came down
        View view;   // what the player saw then
        float seconds = 0.0f;
    };

    void ViewMap(std::function<void()> viewOver);
    View Current() const;
    void Show(const View& view);
    View ShowingTheWay() const;
    Rect Behind(const Rect& panel, const View& view) const;
    /// Returns the parts of the map that can't be seen in that view.
    std::vector<Rect> CoveredIn(const View& view) const;
    View Framing(const Rect& shown, const View& wanted, float coveredAbove, float coveredBelow) const;
    void FlyTo(const View& view, float seconds, std::function<void()> done = {});
    void FlyBack();
    void EndFlight();
    void ReadInput();
    void Press(const InputEvent& event);
    void Release(const InputEvent& event);
    bool IsTap(const Touch& ended, const InputEvent& event) const;
    /// Tells whether the finger has moved too far for a tap.
    static bool HasDrifted(const Touch& held, Vec2 finger);
    void Drag(Vec2 finger);
    void Follow(Vec2 finger);
    void Pinch(Vec2 first, Vec2 second);
    void Glide();
    void SpringBack();
    void KeepView();
    void TouchTile(const Touch& tap);
    Vec2 MapSize() const;
    /// Returns the nearest position at which a view of that size stays within the bounds.
    Vec2 WithinBounds(Vec2 position, float size) const;

    Camera* camera = nullptr;
    Field* field = nullptr;
    float zoomMax = 8.0f;  // the farthest view that comes by itself until the map grows; fingers reach it all
    View usual;            // shows the way when moved as little as that needs
    Tween flight;
    std::optional<View> viewBefore;  // to which the camera goes back, or is on its way
    bool isAway = false;             // it shows something else until `LookBack`
    bool isOwnView = false;          // the player has moved the view since it last showed the way
    std::optional<Touch> touch;
    double doubledTapEnd = 0.0;  // real time; until then taps are ignored, after one on a boulder
    float pinchDistance = 0.0f;  // pixels between two fingers; 0 unless two are down
    Vec2 speed;                  // of the view, in world units a second; it glides on after a drag
    float smallSeconds = 0.0f;   // how long the view has been closer than `ZoomMin`
};
