#pragma once

#include <vector>

#include "battle/traps/projectiles/StraightProjectile.h"
#include "engine/base/Registration.h"
#include "engine/draw/Sprite.h"

class Trap_Dart;

/// A dart of the dart trap, which says what a hit does.
class Projectile_Dart final : public StraightProjectile {
public:
    void SetSkin(int num);

    Ref<Trap_Dart> trap;
    std::vector<const Sprite*> sprites;

protected:
    void HitTarget(IHittable& target) override;

    DERIVED_FIELDS(Projectile_Dart, StraightProjectile, sprites);
};
REGISTER_COMPONENT(Projectile_Dart);
