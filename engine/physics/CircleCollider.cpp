#include "engine/physics/CircleCollider.h"

#include "engine/scene/Object.h"

void CircleCollider::SetRadius(float newRadius) {
    radius = newRadius;
    Reshape();
}

float CircleCollider::WorldRadius() const {
    const Affine& toWorld = GetObject().ToWorld();
    return radius * std::max(toWorld.x.Length(), toWorld.y.Length());
}

Vec2 CircleCollider::NearestPoint(Vec2 point) const {
    return MoveTowards(Center(), point, WorldRadius());
}
