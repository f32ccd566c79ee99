#pragma once

#include "engine/base/CallBack.h"
#include "engine/base/Math.h"
#include "engine/scene/Object.h"
#include "engine/system/Input.h"

/// What a finger or the mouse does to an interface element. Lengths are in page units (the screen is 1080
/// wide at any resolution), measured from the screen's lower left corner.
struct PointerEvent {
    int pointer = 0;  // the finger's number; 0 is the first finger and the mouse
    Vec2 position;
    Vec2 delta;          // since the last event
    Vec2 pressPosition;  // where it went down
    Vec2 world;
    Ref<Object> target;  // the front-most element under the pointer
};

// Derive a component from the handlers of the events that it needs. An event goes to the front-most element
// under the pointer, or to its nearest ancestor that handles this kind. All components of that object that
// handle it are told.

/// Hears of clicks: a press and its release on the same element.
class ClickHandler {
public:
    virtual void OnClick(const PointerEvent& event) = 0;

protected:
    ~ClickHandler() = default;
};

/// Hears of presses. The release goes to the element that was pressed, wherever the pointer is by then.
class PressHandler {
public:
    virtual void OnPointerDown(const PointerEvent& event) = 0;
    virtual void OnPointerUp(const PointerEvent& /*event*/) {}

protected:
    ~PressHandler() = default;
};

/// Hears when the pointer comes and goes. The front-most element and all those around it are told. A finger
/// leaves when it is lifted.
class HoverHandler {
public:
    virtual void OnPointerEnter(const PointerEvent& /*event*/) {}
    virtual void OnPointerExit(const PointerEvent& /*event*/) {}

protected:
    ~HoverHandler() = default;
};

/// Hears of drags. A drag begins once the pointer has moved a little way. A press on another element, such as
/// a button in a list that is scrolled, then ends without a click.
class DragHandler {
public:
    /// Called when the pointer is put down, which may become a drag.
    virtual void OnBeforeDrag(const PointerEvent& /*event*/) {}
    virtual void OnBeginDrag(const PointerEvent& /*event*/) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent& /*event*/) {}

protected:
    ~DragHandler() = default;
};

/// Hands one event to the interface of the current scene: a PointerDown, PointerMove, PointerUp,
/// PointerCancel or Wheel. Returns true, and marks the event as taken, when it lands on the interface and so
/// must not reach the map.
bool DispatchPointer(InputEvent& event);
/// Returns whether this pointer was put down on an interface element. It stays true during the frame in which
/// the pointer is lifted.
bool IsPointerTaken(int pointer);
/// Returns the front-most element that takes touches at a place on the screen (pixels); null where the map
/// would get them.
Object* FindElementAt(Vec2 screenPosition);

/// Sent for every press, with the element under it, before that is told: an open list closes when a press
/// lands elsewhere. Null is the map.
CallBack<Object*>& OnAnyPress();

/// Hands the frame's touches to the interface. The frame loop calls this before anything else.
void DispatchPointers();
/// Lets go of everything that is held, without clicks.
void ResetPointers();
