#pragma once

#include "battle/traps/projectiles/Projectile.h"
#include "engine/base/Math.h"
#include "engine/base/Registration.h"

/// A bomb that is thrown in an arc and scatters the enemies where it lands, without hurting them.
class Projectile_5026_JokerBomb final : public Projectile {
public:
    struct Throw {
        float flyTime = 0.0f;
        float radius = 0.0f;
        float force = 0.0f;
        TrapUsableRange reach = TrapUsableRange::All;
    };

    void Launch(Vec2 start, Vec2 end, const Throw& newThrow);

    void OnFrame() override;

private:
    void Burst() const;

    Throw thrown;
    float flyTimer = 0.0f;

    FIELDS(Projectile_5026_JokerBomb);
};
REGISTER_COMPONENT(Projectile_5026_JokerBomb);
