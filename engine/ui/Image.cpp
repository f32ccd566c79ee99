#include "engine/ui/Image.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/ui/PictureMesh.h"

namespace {

/// Returns the largest box with the picture's proportions in the middle of `box`.
Rect FitInto(const Rect& box, Vec2 shape) {
    if (shape.x <= 0.0f || shape.y <= 0.0f) return box;
    const float scale = std::min(box.width / shape.x, box.height / shape.y);
    const Vec2 size = shape * scale;
    return {box.x + (box.width - size.x) * 0.5f, box.y + (box.height - size.y) * 0.5f, size.x, size.y};
}

bool HasBorders(const Sprite& sprite) {
    return sprite.left + sprite.right + sprite.top + sprite.bottom > 0.0f;
}

}  // namespace

Vec2 Image::PreferredSize() const {
    if (!sprite || (kind != ImageKind::Simple && HasBorders(*sprite)) || kind == ImageKind::Tiled) return {};
    return sprite->size;
}

void Image::Draw(DrawList& list, const Paint& around) {
    Paint paint = OwnPaint(around);
    if (paint.color.a <= 0.0f) return;
    paint.isAdditive = isAdditive;
    const Sprite* shown = replacement ? replacement : sprite;
    const Affine& place = GetObject().ToWorld();
    Rect box = GetRect().Box();
    if (shown && keepsShape) box = FitInto(box, shown->size);
    const bool isWhole = kind == ImageKind::Simple && !(shown && HasBorders(*shown));
    if (isWhole || kind == ImageKind::Sliced) return DrawStretched(list, shown, box, paint);

    PictureMesh mesh;
    if (!shown) {
        mesh.AddBox(box);
    } else if (kind == ImageKind::Tiled) {
        mesh.AddTiles(*shown, box);
        if (shown->opaque.Size() == shown->size) list.Cover(place, box, paint);
    } else if (kind == ImageKind::Filled && keepsBorders) {
        mesh.AddSliced(*shown, box);
    } else {
        mesh.AddWhole(*shown, box);
    }
    if (kind == ImageKind::Filled) Cut(mesh, box);
    mesh.Draw(list, shown ? shown->texture : nullptr, place, paint);
}

void Image::DrawStretched(DrawList& list, const Sprite* shown, const Rect& box, const Paint& paint) const {
    const Affine scaled = GetObject().ToWorld() * Affine::From({}, 0.0f, {borderScale, borderScale});
    const float k = 1.0f / borderScale;
    list.AddStretched(shown, scaled, {box.x * k, box.y * k, box.width * k, box.height * k}, paint);
}

void Image::Cut(PictureMesh& mesh, const Rect& box) const {
    const float amount = Clamp01(fillAmount);
    if (fillFrom == FillFrom::Radial) return mesh.CutRadial(box.Center(), amount, fillsBackwards);
    const Vec2 corner{box.x + box.width * (fillFrom == FillFrom::Right ? 1.0f - amount : amount),
                      box.y + box.height * (fillFrom == FillFrom::Top ? 1.0f - amount : amount)};
    switch (fillFrom) {
        case FillFrom::Left:
            return mesh.Cut(corner, {-1.0f, 0.0f});
        case FillFrom::Right:
            return mesh.Cut(corner, {1.0f, 0.0f});
        case FillFrom::Bottom:
            return mesh.Cut(corner, {0.0f, -1.0f});
        case FillFrom::Top:
            return mesh.Cut(corner, {0.0f, 1.0f});
        case FillFrom::Radial:
            return;
    }
}
