#pragma once

#include <array>

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

enum class RectEdge { Left, Right, Top, Bottom };

/// The rectangle of an interface element, placed relative to that of its parent. Anchors are shares of the
/// parent's rectangle (0, 0 is its lower left corner), all lengths are page units (a page is 1080 wide), and
/// y points up. Every change is valid at once, for the elements below, too.
class RectTransform final : public Component {
public:
    Vec2 AnchorMin() const { return anchorMin; }
    Vec2 AnchorMax() const { return anchorMax; }
    /// Moves the anchors and keeps the position, size delta and pivot, so the rectangle moves along.
    void SetAnchors(Vec2 min, Vec2 max);
    /// The point of the rectangle that lies at the object's position, and about which it turns and scales. It
    /// is given in shares of the rectangle.
    Vec2 Pivot() const { return pivot; }
    void SetPivot(Vec2 newPivot);
    /// The way from the anchors to the pivot.
    Vec2 AnchoredPosition() const { return position; }
    void SetAnchoredPosition(Vec2 newPosition);
    /// By how much the rectangle is larger than what its anchors span. It is the size itself while both
    /// anchors are the same point.
    Vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 newSizeDelta);
    /// The ways from the lower left anchor to the lower left corner, and from the upper right anchor to the
    /// upper right corner.
    Vec2 OffsetMin() const;
    Vec2 OffsetMax() const;
    void SetOffsets(Vec2 min, Vec2 max);

    Vec2 Size() const { return size; }
    float Width() const { return size.x; }
    float Height() const { return size.y; }
    /// Sets the size, whatever the anchors are.
    void SetSize(Vec2 newSize);
    void SetWidth(float width) { SetSize({width, size.y}); }
    void SetHeight(float height) { SetSize({size.x, height}); }
    /// Fixes it to one edge of the parent: `inset` away from it, and `length` wide or high.
    void SetInset(RectEdge edge, float inset, float length);
    /// Makes it cover its parent exactly.
    void Fill();
    /// Puts it exactly there, in the parent's own units, whatever the anchors are. These only decide what
    /// happens when the parent changes.
    void SetPlace(const Rect& inParent);

    /// Returns the rectangle in the object's own units, with the pivot at 0, 0.
    Rect Box() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
    /// Returns the lower left, upper left, upper right and lower right corner.
    std::array<Vec2, 4> WorldCorners() const;
    Vec2 WorldCenter() const;
    /// Returns the upright box around the corners.
    Rect WorldBox() const;
    bool ContainsWorld(Vec2 worldPoint) const;

    void OnFieldsSet() override { Refresh(); }

private:
    friend class Object;
    template <class Visitor>
    friend void Describe(Visitor& visitor, RectTransform& rect);

    Rect ParentBox() const;
    /// Returns where the object would be if its position were 0, 0.
    Vec2 AnchorPoint(const Rect& parentBox) const;
    /// Computes the size and place from the fields, and updates the children when the rectangle has changed.
    void Refresh();
    /// Computes the position from the anchors, after the object itself was moved.
    void TakePlaceOfObject();
    /// Adapts to a new parent.
    void Rehang(KeepPlace keep);

    Vec2 anchorMin{0.5f, 0.5f};
    Vec2 anchorMax{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 position;
    Vec2 sizeDelta{100.0f, 100.0f};
    Vec2 size{100.0f, 100.0f};
    Rect shownBox;  // the rectangle at the last update of the children
};

template <class Visitor>
void Describe(Visitor& visitor, RectTransform& rect) {
    visitor("anchorMin", rect.anchorMin);
    visitor("anchorMax", rect.anchorMax);
    visitor("pivot", rect.pivot);
    visitor("position", rect.position);
    visitor("size", rect.sizeDelta);
}
REGISTER_COMPONENT(RectTransform);
