#pragma once

#include "engine/base/Math.h"
#include "engine/base/Signal.h"
#include "engine/scene/Object.h"
#include "engine/system/Input.h"

/// What a finger or the mouse does to an interface element. Lengths are page units (the screen is 1080 wide
/// at any resolution), measured from the screen's lower left corner.
struct PointerEvent {
    int pointer = 0;  // the finger's number; 0 is the first finger and the mouse
    Vec2 position;
    Vec2 delta;          // since the last event
    Vec2 pressPosition;  // where it went down
    Vec2 world;
    Ref<Object> target;  // the front-most element under it
};

// Derive a component from what it wants to hear of. An event goes to the front-most element under the
// pointer, or to its nearest ancestor that handles this kind; everything that handles it on that object is
// told.

/// A press and its release on the same element.
class ClickHandler {
public:
    virtual void OnClick(const PointerEvent& event) = 0;

protected:
    ~ClickHandler() = default;
};

/// The release goes to whoever was pressed, wherever the pointer is by then.
class PressHandler {
public:
    virtual void OnPointerDown(const PointerEvent& event) = 0;
    virtual void OnPointerUp(const PointerEvent& /*event*/) {}

protected:
    ~PressHandler() = default;
};

/// Told by the element and all those around it. A finger leaves when it is lifted.
class HoverHandler {
public:
    virtual void OnPointerEnter(const PointerEvent& /*event*/) {}
    virtual void OnPointerExit(const PointerEvent& /*event*/) {}

protected:
    ~HoverHandler() = default;
};

/// A drag begins once the pointer has moved a little way. A press on another element ends then, without a
/// click: the button in a list that is scrolled.
class DragHandler {
public:
    /// The pointer was put down where a drag may follow.
    virtual void OnBeforeDrag(const PointerEvent& /*event*/) {}
    virtual void OnBeginDrag(const PointerEvent& /*event*/) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent& /*event*/) {}

protected:
    ~DragHandler() = default;
};

/// Feeds one touch to the interface of the current scene: a PointerDown, PointerMove, PointerUp,
/// PointerCancel or Wheel. Marks the event as taken, and says so, when it lands on the interface and so must
/// not reach the map.
bool DispatchPointer(InputEvent& event);
/// Whether this pointer was put down on an interface element; true until the frame after it was let go.
bool IsPointerTaken(int pointer);
/// The front-most element that stops touches at a place on the screen (pixels); none where the map would get
/// them.
Object* FindElementAt(Vec2 screenPosition);

/// Told where every press lands, before the element itself: an open list closes when the press lands
/// elsewhere. None is the map.
Signal<Object*>& OnAnyPress();

/// Hands the frame's touches to the interface; called by the frame loop before anything else.
void DispatchPointers();
/// Lets go of everything that is held, without clicks.
void ResetPointers();
