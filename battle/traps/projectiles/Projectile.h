#pragma once

#include <string>

#include "core/pools/IRecycle.h"
#include "engine/scene/Component.h"

/// What traps, heroes and units launch into the battle. Lent by `ProjectileManager`; whoever launches it
/// fills it, and it goes back by itself.
class Projectile : public Component, public IRecycle {
public:
    void Recycle() override;

    std::string pool;  // the name that it was asked for
};
