#pragma once

#include <optional>

#include "engine/base/Math.h"

/// A circle or a turned box in the world. Queries see colliders as such shapes.
struct PhysicsShape {
    Vec2 center;
    float radius = 0.0f;     // of a circle; 0 for boxes and points
    Vec2 half;               // half the sides of a box
    Vec2 right{1.0f, 0.0f};  // the box's own x direction

    static PhysicsShape Circle(Vec2 center, float radius) { return {center, radius, {}, {1.0f, 0.0f}}; }
    static PhysicsShape Box(Vec2 center, Vec2 size, float degrees) {
        return {center, 0.0f, size * 0.5f,
                degrees == 0.0f ? Vec2{1.0f, 0.0f} : Rotated({1.0f, 0.0f}, degrees)};
    }

    bool IsCircle() const { return half == Vec2{}; }
    Vec2 Up() const { return {-right.y, right.x}; }
    Vec2 ToLocal(Vec2 direction) const { return {Dot(direction, right), Dot(direction, Up())}; }
    Vec2 NearestPoint(Vec2 point) const;
    /// Returns half the sides of the upright box around the shape.
    Vec2 Reach() const;
};

/// Returns whether two shapes overlap. Those that only touch don't: neighbouring tiles must not find each
/// other.
bool Overlap(const PhysicsShape& a, const PhysicsShape& b);

struct PhysicsTouch {
    float distance = 0.0f;
    Vec2 normal;  // away from the shape that stands still
};
/// Returns where a shape that moves along a unit vector first touches another; empty when it doesn't within
/// `length`.
std::optional<PhysicsTouch> Sweep(const PhysicsShape& moving, Vec2 way, float length,
                                  const PhysicsShape& still);
