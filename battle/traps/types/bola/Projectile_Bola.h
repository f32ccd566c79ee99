#pragma once

#include <optional>

#include "battle/traps/projectiles/StraightProjectile.h"
#include "engine/base/Registration.h"
#include "engine/draw/LineRenderer.h"

class Trap_Bola;
class Unit;

/// A bola that whirls through the air, and then becomes the rope between two units.
class Projectile_Bola final : public StraightProjectile {
public:
    /// Takes one from the pool for that trap, still to be launched or tied.
    static Projectile_Bola* Take(Trap_Bola& trap);

    void OnFrame() override;

protected:
    After Meet(const Collider& collider) override;

private:
    Trap_Bola* Thrower() const;
    void Catch(Unit& first);
    void Tie(Unit& first, Unit& second);
    void Chain();
    void Hold();

    struct Knot {
        Ref<Unit> unitA;
        Ref<Unit> unitB;
        float endTime = 0.0f;
        Ref<Projectile_Bola> before;  // in a chain: the rope that holds `unitA`
    };
    std::optional<Knot> knot;
    Ref<LineRenderer> rope;

    DERIVED_FIELDS(Projectile_Bola, StraightProjectile, rope);
};
REGISTER_COMPONENT(Projectile_Bola);
