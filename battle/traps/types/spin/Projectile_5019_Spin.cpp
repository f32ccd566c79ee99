#include "battle/traps/types/spin/Projectile_5019_Spin.h"

#include "battle/IHittable.h"
#include "battle/traps/projectiles/StraightProjectile.h"
#include "battle/traps/projectiles/SweptProjectile.h"
#include "engine/physics/Collider.h"
#include "engine/time/FrameTime.h"

void Projectile_5019_Spin::Recycle() {
    secondsSinceStrike.reset();
    StraightProjectile::Recycle();
}

void Projectile_5019_Spin::OnFrame() {
    if (secondsSinceStrike) *secondsSinceStrike += Time().delta;
    if (secondsSinceStrike >= RecycleTime) return Recycle();
    Twirl(-1400.0f);
    StraightProjectile::OnFrame();
}

SweptProjectile::After Projectile_5019_Spin::Meet(const Collider& collider) {
    IHittable* const target = FindHittable(collider);
    const bool isWall = IsWall(collider), isTarget = target && !target->IsDie();
    if (isWall || (isTarget && !target->AsUnit())) ShowSpark(collider);
    if (isTarget) {
        --hitCount;
        secondsSinceStrike = 0.0f;
        HitTarget(*target);
    }
    if (!isWall && hitCount > 0) return After::FliesOn;
    Recycle();
    return After::Stops;
}
