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
    /// Shows one of `sprites`, or the nearest when there is none with that index.
    void SetSkin(int index);
    /// Makes it ignore what the other projectile is touching, as if it had met that already.
    void TouchLike(const SweptProjectile& other) { touching = other.touching; }

    float radius = 0.08f;
    RecycledVector<const Sprite*> sprites;

    void OnCreate() override;

protected:
    enum class After { FliesOn, Stops };

    /// Begins the flight. The walls in which it begins, those of its trap, are ignored.
    void Begin(Vec2 from);
    /// Moves it by `way`, or up to what stops it. It may be back in its pool afterwards.
    void Sweep(Vec2 way);
    /// Called when it touches a collider; it may recycle itself here.
    virtual After Meet(const Collider& collider) = 0;
    /// Lets it meet that collider anew, even if it hasn't moved away.
    void PartFrom(const Collider& collider);
    /// Turns its figure for this frame.
    void Twirl(float degreesASecond);
    void ShowSpark(const Collider& struck) const;
    static bool IsWall(const Collider& collider);
    static bool IsBarricade(const Collider& collider);

    Object* figure = nullptr;

private:
    RecycledVector<std::uint64_t> touching;  // life ids of the colliders that it touches

    FIELDS(SweptProjectile, radius, sprites);
};
