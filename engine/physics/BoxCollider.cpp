/*
 * Turns the size of a box into a shape in the world.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/scene/Object.h"

void BoxCollider::SetSize(Vec2 newSize) {
    size = newSize;
    Reshape();
}

PhysicsShape BoxCollider::InWorld() const {
    const Affine& toWorld = GetObject().ToWorld();
    const Vec2 scale{toWorld.x.Length(), toWorld.y.Length()};
    // A side scaled to nothing has no direction to divide out, so the world's x axis takes its
    // place.
    const Vec2 right = scale.x > 0.0f ? toWorld.x / scale.x : Vec2{1.0f, 0.0f};
    return {Center(), 0.0f, size * scale * 0.5f, right};
}
