#pragma once

#include "battle/traps/projectiles/StraightProjectile.h"
#include "engine/base/Registration.h"

/// A dart of the dart trap, which decides what a hit does.
class Projectile_Dart final : public StraightProjectile {};
REGISTER_COMPONENT(Projectile_Dart);
