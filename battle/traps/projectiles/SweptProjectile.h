#pragma once

#include <cstdint>

#include "battle/traps/projectiles/Projectile.h"
#include "engine/base/Describe.h"
#include "engine/base/Math.h"
#include "engine/base/Recycled.h"
#include "engine/draw/Sprite.h"

class Collider;

/// A projectile that looks along its whole way, so that it misses nothing at any speed. It meets a wall or a
/// target once, and again only after they have parted; outside the field it ends. It needs no body or
/// collider. Its child "figure" shows it, as high above the ground as the template puts it.
class SweptProjectile : public Projectile {
public:
    /// One of `sprites`; the nearest when there is no such one.
    void SetSkin(int index);
    /// It doesn't meet anew what the other is touching.
    void TouchLike(const SweptProjectile& other) { touching = other.touching; }

    float radius = 0.08f;
    RecycledVector<const Sprite*> sprites;

    void OnCreate() override;

protected:
    enum class After { FliesOn, Stops };

    /// The walls in which it begins aren't met: those of the trap that it comes from.
    void Begin(Vec2 from);
    /// Moves it by `way`, or up to what stops it. It may be back in its pool afterwards.
    void Sweep(Vec2 way);
    /// It stands where it touches the collider, and may recycle itself here.
    virtual After Meet(const Collider& collider) = 0;
    /// It will meet that one anew, even if it hasn't moved away.
    void PartFrom(const Collider& collider);
    /// Turns its figure for this frame.
    void Twirl(float degreesASecond);
    void ShowSpark(const Collider& struck) const;
    static bool IsWall(const Collider& collider);
    static bool IsBarricade(const Collider& collider);

    Object* figure = nullptr;

private:
    RecycledVector<std::uint64_t> touching;  // lives of colliders

    FIELDS(SweptProjectile, radius, sprites);
};
