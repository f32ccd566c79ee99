#pragma once

#include "battle/IHittable.h"
#include "battle/traps/projectiles/SweptProjectile.h"
#include "engine/base/Registration.h"

/// Flies straight while it ignites, then speeds up and steers at its target, or at the next one when that has
/// died. It explodes at the first wall or enemy.
class Projectile_5018_Rocket final : public SweptProjectile {
public:
    struct Orders {
        Vec2 dir;
        HittableRef targetMonster;
        float ignitionTime = 0.0f;
        float turnRatio = 1.0f;
        float sizeRatio = 1.0f;  // of its damage and of its blast
        float bombRange = 0.0f;
        TrapUsableRange reach = TrapUsableRange::All;
    };
    void Init(Vec2 from, const Orders& newOrders);

    float Speed = 8.0f;  // at the start

    void OnFrame() override;

protected:
    After Meet(const Collider& collider) override;

private:
    void Steer();
    void Explode();

    Orders orders;
    float MoveSpeed = 0.0f;
    float flyTimer = 0.0f;  // seconds since it was given its target
    float tailTimer = 0.0f;

    DERIVED_FIELDS(Projectile_5018_Rocket, SweptProjectile, Speed);
};
REGISTER_COMPONENT(Projectile_5018_Rocket);
