/*
 * Counts the time that the grinder spends jammed and spits a shard for each full second, aimed at
 * an enemy nearby or else in a random direction. Damage and burst are shares of the grinder's
 * present capacity, so they grow with its kills.
 */
#include "battle/traps/types/grind/Equipment_Grind.h"

#include <optional>

#include "battle/map/MapConstants.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/grind/Projectile_Grind.h"
#include "core/pools/ActorDefine.h"
#include "engine/physics/Physics.h"
#include "engine/time/FrameTime.h"

void Equipment_Grind::OnFrame() {
    if (!IsUnlockEntry(1) || !Outer().IsBlocked()) return;
    fireTimer += Time().delta;
    if (fireTimer < 1.0f) return;
    // Keeps the rest, also from one jam to the next: with 0.6 s left over, the next shard comes
    // after 0.4 s.
    fireTimer -= 1.0f;
    Spit();
}

void Equipment_Grind::Spit() {
    auto* shard = ProjectileManager::Instance().Get<Projectile_Grind>(ProjectileDefine::PROJECTILE_GRIND);
    if (!shard) return;
    const Vec2 place = GetObject().Position();
    const PhysicsHits near =
        Physics::OverlapCircle(place, 1.5f * MapConstants::TileSize, ActorDefine::ENEMY_LAYER);
    const Vec2 way = near.empty() ? DrawPointInCircle(1.0f) : near.front().collider->Center() - place;
    const float capacity = Outer().RealCapacity();
    shard->Spit(place, way, capacity * eSheet->arg2,
                IsUnlockEntry(2) ? std::optional(capacity * eSheet->arg3) : std::nullopt);
}
