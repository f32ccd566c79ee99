#include "battle/traps/projectiles/StraightProjectile.h"

#include <algorithm>

#include "battle/IHittable.h"
#include "core/pools/ActorDefine.h"
#include "data/formulas/CalcUtility.h"
#include "engine/physics/Physics.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float FarthestWay = 60.0f;  // it has left the map where no wall ends it

}  // namespace

void StraightProjectile::Launch(Vec2 from, Vec2 direction) {
    muzzle = from;
    dir = direction.Normalized();
    GetObject().SetPosition(from);
    GetObject().FindChild("figure")->SetRotation(AngleOf(dir) - 90.0f);
}

void StraightProjectile::Recycle() {
    hitCount = 1;
    campType = CampType::Player;
    touched.clear();
    Projectile::Recycle();
}

/// Looks along the whole way of the frame, so that it misses nobody at any speed.
void StraightProjectile::OnFrame() {
    const Vec2 from = GetObject().Position();
    const float way = Speed * Time().delta;
    if (way <= 0.0f) return;
    for (const PhysicsHit& hit :
         Physics::CastCircle(from, radius, dir, way, ActorDefine::ALL_HITTABLE_LAYER)) {
        if (hit.collider && !Touch(*hit.collider)) return;
    }
    GetObject().SetPosition(from + dir * way);
    if (Distance(from, muzzle) > FarthestWay) Recycle();
}

bool StraightProjectile::IsStoppedBy(const Collider& wall) const {
    return wall.NearestPoint(muzzle) != muzzle;
}

bool StraightProjectile::Touch(const Collider& collider) {
    if (collider.GetObject().Layer() == ObjectLayer::Wall) {
        if (!IsStoppedBy(collider)) return true;
        Recycle();
        return false;
    }
    IHittable* const target = FindHittable(collider);
    if (!target || target->IsDie() || !CalcUtility::CalculateCamp(campType, target->GetCampType()))
        return true;
    if (std::ranges::find(touched, collider.LifeId()) != touched.end()) return true;
    touched.push_back(collider.LifeId());
    const std::uint64_t life = LifeId();
    HitTarget(*target);
    if (life != LifeId()) return false;  // the hit has ended the battle
    if (--hitCount > 0) return true;
    Recycle();
    return false;
}
