#include "engine/physics/BoxCollider.h"

#include "engine/scene/Object.h"

void BoxCollider::SetSize(Vec2 newSize) {
    size = newSize;
    Reshape();
}

Vec2 BoxCollider::NearestPoint(Vec2 point) const {
    const Affine& toWorld = GetObject().ToWorld();
    const Vec2 half{size.x * toWorld.x.Length() * 0.5f, size.y * toWorld.y.Length() * 0.5f};
    const Vec2 right = toWorld.x.Normalized(), up{-right.y, right.x}, away = point - Center();
    return Center() + right * std::clamp(Dot(away, right), -half.x, half.x) +
           up * std::clamp(Dot(away, up), -half.y, half.y);
}
