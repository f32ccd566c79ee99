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
};

template <class Visitor>
void Describe(Visitor& visitor, Projectile_Dart& dart) {
    Describe(visitor, static_cast<StraightProjectile&>(dart));
    visitor("sprites", dart.sprites);
}
REGISTER_COMPONENT(Projectile_Dart);
