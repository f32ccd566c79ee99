#pragma once

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"

/// Shows a part of a larger content, which the player drags and flings. Override the drag callbacks to turn
/// pages or to stop at certain places. Only one finger moves it. When that is lifted, another one that drags
/// takes over.
class ScrollView : public Component, public DragHandler {
public:
    /// Sent with the new normalised position whenever the content has moved.
    CallBack<Vec2> onScroll;

    Ref<RectTransform> content;
    /// The element that the content is seen through. When there is none, it is the view itself.
    Ref<RectTransform> viewport;
    bool isHorizontal = false;
    bool isVertical = true;
    /// Whether the content slides on after a fling.
    bool hasInertia = true;
    /// The share of its speed that a sliding content keeps each second.
    float deceleration = 0.135f;
    /// Whether the content may be pulled a little beyond its ends, and swings back. Otherwise it stops there.
    bool isElastic = true;

    /// Returns the position as shares from 0 to 1: the left end and the lower end are 0.
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    /// In page units a second.
    Vec2 Velocity() const { return velocity; }
    void SetVelocity(Vec2 newVelocity) { velocity = newVelocity; }
    void Stop() { velocity = {}; }
    bool IsDragged() const { return isDragged; }
    /// Scrolls until this element of the content lies inside the view.
    void ScrollTo(const RectTransform& element);

    void OnBeforeDrag(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnFrame() override;
    void OnDisable() override;
    /// Scrolls by steps of the mouse wheel.
    void Wheel(Vec2 notches);

    RectTransform& View() const;

private:
    void Hold(const PointerEvent& event);
    /// Returns the content's rectangle in the view's units.
    Rect ContentBox() const;
    /// Returns the way back into the view on each axis, for a content that was pulled too far; 0 while it
    /// fills the view.
    Vec2 Overshoot() const;
    /// Moves the content on after a fling, or back when it was pulled too far.
    void Slide(float seconds);
    void MoveContent(Vec2 position);
    void TellScrolled();

    Vec2 velocity;
    Vec2 lastPosition;
    Vec2 dragStart;
    Vec2 contentStart;
    Vec2 toldPosition;
    int finger = 0;  // the one that drags the content
    bool isDragged = false;

    FIELDS(ScrollView, content, viewport, isHorizontal, isVertical, hasInertia, deceleration, isElastic);
};
REGISTER_COMPONENT(ScrollView);
