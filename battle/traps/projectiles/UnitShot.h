#pragma once

#include <functional>

#include "battle/traps/projectiles/StraightProjectile.h"
#include "engine/base/Registration.h"

/// A unit's shot. It takes the same time to its target however far that is, and flies on when it misses.
class UnitShot : public StraightProjectile {
public:
    /// Must be called after `campType` and `OnHit` were set.
    void Shoot(Vec2 muzzle, Vec2 target);
    void Recycle() override;

    /// Its shooter may be gone by then: hold it by `Ref`.
    std::function<void(IHittable&)> OnHit;

protected:
    void HitTarget(IHittable& target) override;
};

class Projectile_MagicRobot final : public UnitShot {};
REGISTER_COMPONENT(Projectile_MagicRobot);

class Projectile_Marksman final : public UnitShot {};
REGISTER_COMPONENT(Projectile_Marksman);
