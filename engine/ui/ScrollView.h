#pragma once

#include "engine/base/Registration.h"
#include "engine/base/Signal.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"

/// Shows a part of a larger content, which the player drags and flings. Override the drag callbacks to page
/// or snap. Only one finger moves it; when that is lifted, another one that drags goes on.
class ScrollView : public Component, public DragHandler {
public:
    /// With the new normalised position, whenever the content has moved.
    Signal<Vec2> onScroll;

    Ref<RectTransform> content;
    /// What the content is seen through; the view's own rectangle when there is none.
    Ref<RectTransform> viewport;
    bool isHorizontal = false;
    bool isVertical = true;
    /// Slides on after a fling.
    bool hasInertia = true;
    /// The share of its speed that it keeps each second.
    float deceleration = 0.135f;
    /// May be pulled a little beyond its ends, and swings back. Otherwise it stops there.
    bool isElastic = true;

    /// 0 to 1: the left end and the lower end are 0.
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    /// Page units a second.
    Vec2 Velocity() const { return velocity; }
    void SetVelocity(Vec2 newVelocity) { velocity = newVelocity; }
    void Stop() { velocity = {}; }
    bool IsDragged() const { return isDragged; }
    /// Moves until this element of the content lies inside the view.
    void ScrollTo(const RectTransform& element);

    void OnBeforeDrag(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnFrame() override;
    void OnDisable() override;
    /// The mouse wheel, in notches.
    void Wheel(Vec2 notches);

    RectTransform& View() const;

private:
    void Hold(const PointerEvent& event);
    /// In the view's units.
    Rect ContentBox() const;
    /// The way back into the view, on each axis; 0 while the content fills it.
    Vec2 Overshoot() const;
    /// On after a fling, or back from beyond an end.
    void Slide(float seconds);
    void MoveContent(Vec2 position);
    void TellScrolled();

    Vec2 velocity;
    Vec2 lastPosition;
    Vec2 dragStart;
    Vec2 contentStart;
    Vec2 toldPosition;
    int finger = 0;  // that drags it
    bool isDragged = false;

    FIELDS(ScrollView, content, viewport, isHorizontal, isVertical, hasInertia, deceleration, isElastic);
};
REGISTER_COMPONENT(ScrollView);
