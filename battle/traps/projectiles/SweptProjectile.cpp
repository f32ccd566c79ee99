/*
 * Moves a projectile by casting its circle along the frame's whole way and reporting the new
 * contacts in turn. `touching` carries contacts from frame to frame, so that a collider isn't met
 * again while it still overlaps the path. A subclass calls `Begin` once, then `Sweep` each frame,
 * and answers in `Meet`.
 */
#include "battle/traps/projectiles/SweptProjectile.h"

#include <algorithm>

#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Physics.h"
#include "engine/time/FrameTime.h"

void SweptProjectile::OnCreate() {
    figure = GetObject().FindChild("figure");
}

void SweptProjectile::SetSkin(int index) {
    // With no sprites the clamp below would have an upper bound of -1.
    if (sprites.empty()) return;
    const int last = static_cast<int>(sprites.size()) - 1;
    if (auto* picture = figure->FindInChildren<SpriteRenderer>())
        picture->sprite = sprites[static_cast<std::size_t>(std::clamp(index, 0, last))];
}

void SweptProjectile::Begin(Vec2 from) {
    GetObject().SetPosition(from);
    touching.clear();
    for (const PhysicsHit& wall : Physics::OverlapPoint(from, ActorDefine::WALL_LAYER))
        touching.push_back(wall.collider.LifeId());
}

void SweptProjectile::Sweep(Vec2 way) {
    const Vec2 from = GetObject().Position(), direction = way.Normalized();
    if (direction == Vec2{}) return;
    const PhysicsHits hits =
        Physics::CastCircle(from, radius, direction, way.Length(), ActorDefine::ALL_HITTABLE_LAYER);
    // Whatever this cast no longer finds has parted from the projectile and may be met again.
    std::erase_if(touching, [&](std::uint64_t life) {
        return std::ranges::none_of(hits,
                                    [&](const PhysicsHit& hit) { return hit.collider.LifeId() == life; });
    });
    const Ref<SweptProjectile> life = this;
    for (const PhysicsHit& hit : hits) {
        // An earlier `Meet` in this loop may have destroyed the collider.
        if (!hit.collider || std::ranges::count(touching, hit.collider.LifeId()) > 0) continue;
        // Positive when the wall's nearest point lies behind: flying right from x = 1 with that
        // point at 0.95 gives 0.05, so it is leaving.
        const bool isLeavingWall =
            IsWall(*hit.collider) && Dot(direction, from - hit.collider->NearestPoint(from)) > 0.0f;
        if (isLeavingWall) continue;  // a wide one still overlaps the wall that it starts from
        touching.push_back(hit.collider.LifeId());
        // Placed at the contact before `Meet`, so that code there sees where the hit happened.
        GetObject().SetPosition(from + direction * hit.distance);
        // Both checks are needed: `Meet` may answer `FliesOn` although the projectile has been
        // destroyed.
        if (Meet(*hit.collider) == After::Stops || !life) return;
    }
    GetObject().SetPosition(from + way);
    if (IsOutsideField()) Recycle();
}

void SweptProjectile::PartFrom(const Collider& collider) {
    std::erase(touching, collider.LifeId());
}

void SweptProjectile::Twirl(float degreesASecond) {
    // The remainder keeps the angle small: 350 plus 20 becomes 10.
    figure->SetLocalRotation(std::fmod(figure->LocalRotation() + degreesASecond * Time().delta, 360.0f));
}

void SweptProjectile::ShowSpark(const Collider& struck) const {
    // Adds the figure's offset, so the spark appears at the height at which the projectile is
    // seen.
    const Vec2 place = struck.NearestPoint(GetObject().Position()) + figure->LocalPosition();
    EffectManager::Instance().PlayEffect(EffectDefine::EF_HIT_PHYSICAL, place);
}

bool SweptProjectile::IsWall(const Collider& collider) {
    return collider.GetObject().Layer() == ObjectLayer::Wall;
}

bool SweptProjectile::IsBarricade(const Collider& collider) {
    return collider.GetObject().HasTag(ActorDefine::BARRICADE_TAG);
}
