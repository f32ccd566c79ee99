#include "engine/ui/RectTransform.h"

#include <algorithm>

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
    anchorMin = min;
    anchorMax = max;
    Refresh();
}

void RectTransform::SetPivot(Vec2 newPivot) {
    pivot = newPivot;
    Refresh();
}

void RectTransform::SetAnchoredPosition(Vec2 newPosition) {
    position = newPosition;
    Refresh();
}

void RectTransform::SetSizeDelta(Vec2 newSizeDelta) {
    sizeDelta = newSizeDelta;
    Refresh();
}

Vec2 RectTransform::OffsetMin() const {
    return position - sizeDelta * pivot;
}

Vec2 RectTransform::OffsetMax() const {
    return position + sizeDelta * (Vec2{1.0f, 1.0f} - pivot);
}

void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
    sizeDelta = max - min;
    position = min + sizeDelta * pivot;
    Refresh();
}

void RectTransform::SetSize(Vec2 newSize) {
    sizeDelta = newSize - ParentBox().Size() * (anchorMax - anchorMin);
    Refresh();
}

void RectTransform::SetInset(RectEdge edge, float inset, float length) {
    const bool isAcross = edge == RectEdge::Left || edge == RectEdge::Right;
    const bool isFarEdge = edge == RectEdge::Right || edge == RectEdge::Top;
    const auto axis = isAcross ? &Vec2::x : &Vec2::y;
    anchorMin.*axis = anchorMax.*axis = isFarEdge ? 1.0f : 0.0f;
    sizeDelta.*axis = length;
    position.*axis = isFarEdge ? -inset - length * (1.0f - pivot.*axis) : inset + length * pivot.*axis;
    Refresh();
}

void RectTransform::Fill() {
    anchorMin = {0.0f, 0.0f};
    anchorMax = {1.0f, 1.0f};
    SetOffsets({}, {});
}

void RectTransform::SetPlace(const Rect& inParent) {
    const Rect parentBox = ParentBox();
    sizeDelta = inParent.Size() - parentBox.Size() * (anchorMax - anchorMin);
    position = Vec2{inParent.x, inParent.y} + inParent.Size() * pivot - AnchorPoint(parentBox);
    Refresh();
}

std::array<Vec2, 4> RectTransform::WorldCorners() const {
    const Affine& toWorld = GetObject().ToWorld();
    const Rect box = Box();
    return {toWorld * Vec2{box.x, box.y}, toWorld * Vec2{box.x, box.Top()},
            toWorld * Vec2{box.Right(), box.Top()}, toWorld * Vec2{box.Right(), box.y}};
}

Vec2 RectTransform::WorldCenter() const {
    return GetObject().ToWorld() * Box().Center();
}

Rect RectTransform::WorldBox() const {
    const auto corners = WorldCorners();
    Vec2 low = corners[0], high = corners[0];
    for (const Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool RectTransform::ContainsWorld(Vec2 worldPoint) const {
    const Affine& toWorld = GetObject().ToWorld();
    if (Cross(toWorld.x, toWorld.y) == 0.0f) return false;  // scaled to nothing, so it contains no point
    return Box().Contains(toWorld.Inverse() * worldPoint);
}

Rect RectTransform::ParentBox() const {
    const Object* parent = GetObject().Parent();
    return parent && parent->Rect() ? parent->Rect()->Box() : Rect{};
}

Vec2 RectTransform::AnchorPoint(const Rect& parentBox) const {
    const Vec2 share = anchorMin + (anchorMax - anchorMin) * pivot;
    return Vec2{parentBox.x, parentBox.y} + parentBox.Size() * share;
}

void RectTransform::Refresh() {
    Object& object = GetObject();
    const Rect parentBox = ParentBox();
    size = parentBox.Size() * (anchorMax - anchorMin) + sizeDelta;
    const Vec2 place = AnchorPoint(parentBox) + position;
    if (place != object.localPosition) {
        object.localPosition = place;
        object.MarkMoved();
    }
    const Rect box = Box();
    if (box == shownBox) return;
    shownBox = box;
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        if (RectTransform* child = object.Child(i).Rect()) child->Refresh();
    }
}

void RectTransform::TakePlaceOfObject() {
    position = GetObject().localPosition - AnchorPoint(ParentBox());
    Refresh();
}

void RectTransform::Rehang(KeepPlace keep) {
    if (keep == KeepPlace::World) {
        sizeDelta = size - ParentBox().Size() * (anchorMax - anchorMin);
        TakePlaceOfObject();
    } else {
        Refresh();
    }
}
