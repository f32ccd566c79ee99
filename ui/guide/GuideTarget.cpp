#include "ui/guide/GuideTarget.h"

#include "engine/ui/RectTransform.h"

Rect GuideTarget::BoxOn(const Object& page) const {
    const Affine toPage = page.ToWorld().Inverse();
    if (!isTargetUI) {
        const Vec2 corner = toPage * object->Position() + offset - size * 0.5f;
        return {corner.x, corner.y, size.x, size.y};
    }
    const Rect box = object->Rect()->WorldBox();
    const Vec2 corner = toPage * Vec2{box.x, box.y};
    const Vec2 span = toPage.Direction(box.Size());
    return {corner.x, corner.y, span.x, span.y};
}
