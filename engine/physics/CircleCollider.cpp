/*
 * Gives the shape of a circle in the world, which stays a circle under uneven scale.
 */
#include "engine/physics/CircleCollider.h"

#include "engine/scene/Object.h"

void CircleCollider::SetRadius(float newRadius) {
    radius = newRadius;
    Reshape();
}

float CircleCollider::WorldRadius() const {
    const Affine& toWorld = GetObject().ToWorld();
    // Radius 0.5 at a scale of 2 by 3 gives 1.5; comparing squares saves a root.
    return radius * std::sqrt(std::max(toWorld.x.LengthSquared(), toWorld.y.LengthSquared()));
}

PhysicsShape CircleCollider::InWorld() const {
    return PhysicsShape::Circle(Center(), WorldRadius());
}
