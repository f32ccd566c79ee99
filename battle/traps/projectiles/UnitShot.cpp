#include "battle/traps/projectiles/UnitShot.h"

void UnitShot::Shoot(Vec2 muzzle, Vec2 target) {
    const Vec2 way = target - muzzle;
    if (way.Normalized() == Vec2{}) return Recycle();  // without a way it would hang in the air
    Launch(muzzle, way);
    dir = way;
}

void UnitShot::Recycle() {
    OnHit = nullptr;
    StraightProjectile::Recycle();
}

void UnitShot::HitTarget(IHittable& target) {
    if (OnHit) OnHit(target);
}
