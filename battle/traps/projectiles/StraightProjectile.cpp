/*
 * Flies a projectile along a fixed direction and spends one hit on each foe it meets. `OnFrame`
 * hands the frame's way to `Sweep`, which calls `Meet` for each new contact. `Meet` decides
 * between flying on and recycling.
 */
#include "battle/traps/projectiles/StraightProjectile.h"

#include "battle/IHittable.h"
#include "core/pools/ActorDefine.h"
#include "data/formulas/CalcUtility.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Object.h"
#include "engine/time/FrameTime.h"

void StraightProjectile::Launch(Vec2 from, Vec2 direction, int hits) {
    dir = direction.Normalized();
    hitCount = hits;
    // The figure is drawn pointing up: a flight straight up, at 90 degrees, needs no turn.
    figure->SetRotation(AngleOf(dir) - 90.0f);
    Begin(from);
    // Whoever was pushed into a barricade hits it from inside.
    for (const PhysicsHit& hit : Physics::OverlapPoint(from, ActorDefine::WALL_LAYER)) {
        // Must follow `Begin`, which has just marked the walls here as met; a hostile barricade is
        // released so that the first sweep can hit it.
        if (FindFoe(*hit.collider)) PartFrom(*hit.collider);
    }
}

void StraightProjectile::Recycle() {
    // Back to the default, so a pooled shot doesn't keep its last shooter's camp.
    campType = CampType::Player;
    Projectile::Recycle();
}

void StraightProjectile::OnFrame() {
    Sweep(dir * (Speed * Time().delta));
}

SweptProjectile::After StraightProjectile::Meet(const Collider& collider) {
    if (!IsStoppedBy(collider)) {
        IHittable* const target = FindFoe(collider);
        if (!target) return After::FliesOn;
        // The hit may end this projectile, so its fields mustn't be read before the reference is
        // checked.
        const Ref<Projectile> life = this;
        HitTarget(*target);
        // With 2 hits, the first foe leaves 1 and it flies on; the second leaves 0 and it is
        // recycled.
        if (!life || --hitCount > 0) return After::FliesOn;
    }
    Recycle();
    return After::Stops;
}

bool StraightProjectile::IsStoppedBy(const Collider& collider) const {
    return IsWall(collider) && !(passesBarricades && IsBarricade(collider));
}

IHittable* StraightProjectile::FindFoe(const Collider& collider) const {
    IHittable* const target = FindHittable(collider);
    return target && !target->IsDie() && CalcUtility::CalculateCamp(campType, target->GetCampType())
               ? target
               : nullptr;
}
