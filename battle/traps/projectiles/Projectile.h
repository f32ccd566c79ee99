#pragma once

#include <string>

#include "battle/traps/TrapBlow.h"
#include "core/pools/IRecycle.h"
#include "engine/scene/Component.h"

class Trap;

/// What traps, heroes and units launch into the battle. Lent by `ProjectileManager`; whoever launches it
/// fills it, and it goes back by itself.
class Projectile : public Component, public IRecycle {
public:
    /// Its hits go through that trap while it stands; afterwards each is a plain blow of that value.
    void SetSource(Trap& trap, float value);
    /// None when it has no trap, or that is gone.
    Trap* SourceTrap() const;
    /// Returning it twice is ignored.
    void Recycle() override;

    /// One more hit when the player's talent lets this shot pierce, else none.
    static int DrawPiercing();

    std::string pool;  // the name that it was asked for

protected:
    virtual void HitTarget(IHittable& target);
    /// Where no wall will ever end it.
    bool IsOutsideField() const;

    TrapBlow blow;

private:
    Ref<Component> sourceTrap;
};
