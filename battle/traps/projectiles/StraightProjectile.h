#pragma once

#include <cstdint>
#include <vector>

#include "battle/traps/projectiles/Projectile.h"
#include "data/GameTypes.h"
#include "engine/base/Math.h"

class Collider;
class IHittable;

/// Flies straight on and hits everybody of another camp on its way, until it has spent its hits or comes to a
/// wall. Its child "figure" shows it, as high above the ground as the template puts it.
class StraightProjectile : public Projectile {
public:
    /// Lets it fly. The walls in which it begins don't stop it: those of the trap that it comes from.
    void Launch(Vec2 from, Vec2 direction);
    void Recycle() override;

    float Speed = 13.0f;  // world units a game second
    float radius = 0.08f;
    int hitCount = 1;  // before it is spent
    CampType campType = CampType::Player;

    void OnFrame() override;

protected:
    virtual void HitTarget(IHittable& target) = 0;

private:
    bool IsStoppedBy(const Collider& wall) const;
    /// False when nothing is left of it.
    bool Touch(const Collider& collider);

    Vec2 muzzle;
    Vec2 dir;
    std::vector<std::uint64_t> touched;  // lives of the colliders that it is passing through
};

template <class Visitor>
void Describe(Visitor& visitor, StraightProjectile& projectile) {
    visitor("speed", projectile.Speed);
    visitor("radius", projectile.radius);
}
