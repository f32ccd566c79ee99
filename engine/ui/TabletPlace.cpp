#include "engine/ui/TabletPlace.h"

#include "engine/draw/Camera.h"

void TabletPlace::Match() {
    constexpr float tabletShape = 0.69f;  // width to height, without the bars of the system
    const Object* parent = GetObject().Parent();
    if (!parent || !parent->Rect()) return;
    const Vec2 screen = ScreenSize();
    if (screen.x < screen.y * tabletShape) return MoveBack();
    if (!isThere || parentSize != parent->Rect()->Size()) MoveThere(*parent->Rect());
}

void TabletPlace::MoveThere(const RectTransform& parent) {
    RectTransform& rect = *GetObject().Rect();
    if (!isThere) {
        usual = {rect.AnchorMin(), rect.AnchorMax(), rect.AnchoredPosition(), rect.SizeDelta(),
                 GetObject().LocalScale()};
        GetObject().SetLocalScale(usual.scale * scale);
    }
    isThere = true;
    parentSize = parent.Size();
    const Rect around = parent.Box();
    rect.SetPlace({around.x + corner.x, around.y + around.height - corner.y - size.y, size.x, size.y});
}

void TabletPlace::MoveBack() {
    if (!isThere) return;
    isThere = false;
    RectTransform& rect = *GetObject().Rect();
    rect.SetAnchors(usual.anchorMin, usual.anchorMax);
    rect.SetSizeDelta(usual.sizeDelta);
    rect.SetAnchoredPosition(usual.position);
    GetObject().SetLocalScale(usual.scale);
}
