#pragma once

#include <array>

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

enum class RectEdge { Left, Right, Top, Bottom };

/// The rectangle of an interface element, hung into that of its parent: anchors are shares of the parent's
/// rectangle (0, 0 its lower left corner), all lengths are page units (a page is 1080 wide), y points up.
/// Whatever is set is valid at once, for the elements below too.
class RectTransform final : public Component {
public:
    Vec2 AnchorMin() const { return anchorMin; }
    Vec2 AnchorMax() const { return anchorMax; }
    /// Keeps position, size delta and pivot.
    void SetAnchors(Vec2 min, Vec2 max);
    /// The point of the rectangle that is the object's own position, and about which it turns and scales.
    Vec2 Pivot() const { return pivot; }
    void SetPivot(Vec2 newPivot);
    /// From the anchors to the pivot.
    Vec2 AnchoredPosition() const { return position; }
    void SetAnchoredPosition(Vec2 newPosition);
    /// The size beyond what the anchors span; the size itself while both anchors are the same point.
    Vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 newSizeDelta);
    /// From the lower left anchor to the lower left corner, and from the upper right one to the upper right
    /// corner.
    Vec2 OffsetMin() const;
    Vec2 OffsetMax() const;
    void SetOffsets(Vec2 min, Vec2 max);

    Vec2 Size() const { return size; }
    float Width() const { return size.x; }
    float Height() const { return size.y; }
    /// Whatever the anchors.
    void SetSize(Vec2 newSize);
    void SetWidth(float width) { SetSize({width, size.y}); }
    void SetHeight(float height) { SetSize({size.x, height}); }
    /// Hangs it on one edge of the parent: that far from it, that wide or high.
    void SetInset(RectEdge edge, float inset, float length);
    /// Exactly over its parent.
    void Fill();
    /// Exactly there in the parent's own units, whatever the anchors; they say what happens when the parent
    /// changes.
    void SetPlace(const Rect& inParent);

    /// In the object's own units: the pivot lies at 0, 0.
    Rect Box() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
    /// Lower left, upper left, upper right, lower right.
    std::array<Vec2, 4> WorldCorners() const;
    Vec2 WorldCenter() const;
    /// The upright box around the corners.
    Rect WorldBox() const;
    bool ContainsWorld(Vec2 worldPoint) const;

    void OnFieldsSet() override { Refresh(); }

private:
    friend class Object;
    template <class Visitor>
    friend void Describe(Visitor& visitor, RectTransform& rect);

    Rect ParentBox() const;
    /// Where the object would be with its position at 0, 0.
    Vec2 AnchorPoint(const Rect& parentBox) const;
    /// Size and place anew from the fields; reaches the children when the box has changed.
    void Refresh();
    /// The object was moved directly: notes what that means from the anchors.
    void TakePlaceOfObject();
    /// The object has a new parent.
    void Rehang(KeepPlace keep);

    Vec2 anchorMin{0.5f, 0.5f};
    Vec2 anchorMax{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 position;
    Vec2 sizeDelta{100.0f, 100.0f};
    Vec2 size{100.0f, 100.0f};
    Rect shownBox;  // what the children were last placed in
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
