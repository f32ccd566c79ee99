#pragma once

#include <optional>

#include "battle/traps/projectiles/StraightProjectile.h"
#include "engine/base/Registration.h"

/// A shard that a jammed grinder spits. It flies one tile at most.
class Projectile_Grind final : public StraightProjectile {
public:
    /// With a `burst` it explodes wherever it ends.
    void Spit(Vec2 from, Vec2 direction, float hit, std::optional<float> burst);
    void Recycle() override;

    void OnFrame() override;

protected:
    void HitTarget(IHittable& target) override;

private:
    float impetus = 0.0f;  // world units still to fly
    float damage = 0.0f;
    std::optional<float> burstDamage;
};
REGISTER_COMPONENT(Projectile_Grind);
