#pragma once

#include "battle/traps/projectiles/StraightProjectile.h"
#include "engine/base/Registration.h"

/// A bolt of the crossbow, which decides what a hit does.
class Projectile_Bolt final : public StraightProjectile {};
REGISTER_COMPONENT(Projectile_Bolt);
