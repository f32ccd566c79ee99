#include "engine/physics/PhysicsShape.h"

#include <array>
#include <limits>

namespace {

/// Shapes may overlap by this much and still only touch, because tiles that stand side by side overlap by
/// rounding errors.
constexpr float Rounding = 1e-3f;
constexpr float Infinity = std::numeric_limits<float>::infinity();

using MaybeTouch = std::optional<PhysicsTouch>;

bool BoxesOverlap(const PhysicsShape& a, const PhysicsShape& b) {
    const Vec2 way = b.center - a.center;
    for (const Vec2 axis : {a.right, a.Up(), b.right, b.Up()}) {
        const float reach = a.half.x * std::abs(Dot(a.right, axis)) + a.half.y * std::abs(Dot(a.Up(), axis)) +
                            b.half.x * std::abs(Dot(b.right, axis)) + b.half.y * std::abs(Dot(b.Up(), axis));
        if (std::abs(Dot(way, axis)) > reach - Rounding) return false;
    }
    return true;
}

/// The time during which two moving shapes overlap on all axes that were looked at. `Cross` narrows it by one
/// axis, on which they overlap while `place` is nearer to 0 than `reach`.
struct Passage {
    float enter = -Infinity;
    float leave = Infinity;
    Vec2 normal;

    void Cross(Vec2 axis, float place, float speed, float reach) {
        if (std::abs(speed) < 1e-6f) {
            if (std::abs(place) > reach - Rounding) leave = -Infinity;
            return;
        }
        const float side = speed > 0.0f ? -1.0f : 1.0f;  // the side that it comes from
        const float begin = (side * reach - place) / speed;
        if (begin > enter) {
            enter = begin;
            normal = axis * side;
        }
        leave = std::min(leave, (-side * reach - place) / speed);
    }
    MaybeTouch Within(float length) const {
        if (enter > leave || enter < -Rounding || enter > length) return std::nullopt;
        return PhysicsTouch{std::max(enter, 0.0f), normal};
    }
};

MaybeTouch SweepBoxes(const PhysicsShape& moving, Vec2 way, float length, const PhysicsShape& still) {
    Passage passage;
    for (const Vec2 axis : {moving.right, moving.Up(), still.right, still.Up()}) {
        const float reach = moving.half.x * std::abs(Dot(moving.right, axis)) +
                            moving.half.y * std::abs(Dot(moving.Up(), axis)) +
                            still.half.x * std::abs(Dot(still.right, axis)) +
                            still.half.y * std::abs(Dot(still.Up(), axis));
        passage.Cross(axis, Dot(moving.center - still.center, axis), Dot(way, axis), reach);
    }
    return passage.Within(length);
}

MaybeTouch SweepPointAgainstCircle(Vec2 from, Vec2 way, float length, Vec2 center, float radius) {
    const Vec2 offset = from - center;
    const float along = Dot(offset, way);
    const float under = along * along - offset.LengthSquared() + radius * radius;
    if (under < 0.0f || along > 0.0f) return std::nullopt;
    const float distance = std::max(-along - std::sqrt(under), 0.0f);
    if (distance > length) return std::nullopt;
    return PhysicsTouch{distance, (offset + way * distance).Normalized()};
}

void KeepNearer(MaybeTouch& nearest, const MaybeTouch& touch) {
    if (touch && (!nearest || touch->distance < nearest->distance)) nearest = touch;
}

/// Sweeps a circle as a point against the box grown by the radius. That has round corners, so it is made of
/// two boxes and four circles.
MaybeTouch SweepCircleAgainstBox(const PhysicsShape& circle, Vec2 way, float length,
                                 const PhysicsShape& box) {
    const Vec2 place = box.ToLocal(circle.center - box.center), speed = box.ToLocal(way);
    const float radius = circle.radius;
    MaybeTouch nearest;
    for (const Vec2 grown : {Vec2{radius, 0.0f}, Vec2{0.0f, radius}}) {
        Passage passage;
        passage.Cross(box.right, place.x, speed.x, box.half.x + grown.x);
        passage.Cross(box.Up(), place.y, speed.y, box.half.y + grown.y);
        KeepNearer(nearest, passage.Within(length));
        if (radius == 0.0f) return nearest;
    }
    for (const Vec2 corner : {Vec2{1.0f, 1.0f}, Vec2{-1.0f, 1.0f}, Vec2{-1.0f, -1.0f}, Vec2{1.0f, -1.0f}}) {
        const Vec2 at = box.center + box.right * (corner.x * box.half.x) + box.Up() * (corner.y * box.half.y);
        KeepNearer(nearest, SweepPointAgainstCircle(circle.center, way, length, at, radius));
    }
    return nearest;
}

}  // namespace

Vec2 PhysicsShape::NearestPoint(Vec2 point) const {
    if (IsCircle()) return MoveTowards(center, point, radius);
    const Vec2 local = ToLocal(point - center);
    if (std::abs(local.x) <= half.x && std::abs(local.y) <= half.y) return point;
    return center + right * std::clamp(local.x, -half.x, half.x) +
           Up() * std::clamp(local.y, -half.y, half.y);
}

Vec2 PhysicsShape::Reach() const {
    return {radius + std::abs(right.x) * half.x + std::abs(right.y) * half.y,
            radius + std::abs(right.y) * half.x + std::abs(right.x) * half.y};
}

bool Overlap(const PhysicsShape& a, const PhysicsShape& b) {
    if (!a.IsCircle() && !b.IsCircle()) return BoxesOverlap(a, b);
    const PhysicsShape& circle = a.IsCircle() ? a : b;
    const PhysicsShape& other = a.IsCircle() ? b : a;
    if (other.IsCircle()) {
        const float reach = a.radius + b.radius;
        return (a.center - b.center).LengthSquared() < reach * reach;
    }
    const Vec2 local = other.ToLocal(circle.center - other.center);
    const Vec2 outside{std::max(std::abs(local.x) - other.half.x, 0.0f),
                       std::max(std::abs(local.y) - other.half.y, 0.0f)};
    return outside == Vec2{} || outside.LengthSquared() < circle.radius * circle.radius;
}

std::optional<PhysicsTouch> Sweep(const PhysicsShape& moving, Vec2 way, float length,
                                  const PhysicsShape& still) {
    if (Overlap(moving, still)) return PhysicsTouch{};
    if (moving.IsCircle() && still.IsCircle()) {
        return SweepPointAgainstCircle(moving.center, way, length, still.center,
                                       moving.radius + still.radius);
    }
    if (moving.IsCircle()) return SweepCircleAgainstBox(moving, way, length, still);
    if (!still.IsCircle()) return SweepBoxes(moving, way, length, still);
    // From the box's point of view, the circle comes from the other side.
    MaybeTouch touch = SweepCircleAgainstBox(still, -way, length, moving);
    if (touch) touch->normal = -touch->normal;
    return touch;
}
