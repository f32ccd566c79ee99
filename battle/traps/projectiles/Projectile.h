#pragma once

#include <string>

#include "battle/traps/TrapBlow.h"
#include "core/pools/IRecycle.h"
#include "engine/scene/Component.h"

class Trap;

/// What traps, heroes and units launch into the battle. Projectiles are lent by `ProjectileManager`. The code
/// that launches one sets its fields, and it goes back by itself.
class Projectile : public Component, public IRecycle {
public:
    /// Its hits go through that trap while it stands; afterwards each is a plain blow of that value.
    void SetSource(Trap& trap, float value);
    /// Returns null when it has no trap, or the trap is gone.
    Trap* SourceTrap() const;
    /// Returning it twice does nothing.
    void Recycle() override;

    /// Returns 1 more hit when the player's talent lets this shot pierce, else 0.
    static int DrawPiercing();

    std::string pool;  // the name by which it was taken from its pool

protected:
    virtual void HitTarget(IHittable& target);
    /// Tells whether it is beyond the field, where no wall would ever end it.
    bool IsOutsideField() const;

    TrapBlow blow;

private:
    Ref<Component> sourceTrap;
};
