#pragma once

#include <functional>

#include "battle/PushSource.h"
#include "battle/traps/projectiles/SweptProjectile.h"
#include "engine/base/Curve.h"
#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"

/// A bomb that is flung, spins and swells while it slides, and explodes when it has come to rest. Walls stop
/// it; in lava it sinks.
class Projectile_5015_Spring final : public SweptProjectile {
public:
    /// What its explosion does to the enemies around it.
    struct Charge {
        TrapBlow blow;
        bool isTrapsOwn = true;  // false when equipment has thrown it
        TrapUsableRange reach = TrapUsableRange::All;
        float radius = 0.0f;
        float push = 0.0f;
        PushSource pushSource = PushSource::None;
    };

    /// Flings it from where it is. The fields below must be set before.
    void Init(float force);
    void Recycle() override;

    Vec2 dir;  // a longer one flings it harder
    float drag = 5.0f;
    float bombTime = 1.5f;  // seconds for which it swells, at most
    Charge charge;
    std::function<void(Projectile_5015_Spring&)> OnHit;  // called in place of the charge

    Curve blowupCurve{0.0f};

    void OnFrame() override;

private:
    After Meet(const Collider& collider) override;
    Routine StartBlowUp();
    Routine FallProess();
    void Explode() const;

    Vec2 velocity;

    DERIVED_FIELDS(Projectile_5015_Spring, SweptProjectile, blowupCurve);
};
REGISTER_COMPONENT(Projectile_5015_Spring);
