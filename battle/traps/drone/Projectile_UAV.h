#pragma once

#include "battle/IHittable.h"
#include "battle/traps/projectiles/Projectile.h"
#include "engine/base/Registration.h"

/// The drone's shot. It can't miss, but its target may die before it arrives.
class Projectile_UAV final : public Projectile {
public:
    void Set(Vec2 originPos, IHittable& newTarget, float value);

    float Speed = 13.0f;

    void OnFrame() override;

private:
    void End();

    HittableRef target;
    Vec2 destinationPos;
    float atkValue = 0.0f;

    FIELDS(Projectile_UAV, Speed);
};
REGISTER_COMPONENT(Projectile_UAV);
