/*
 * Flies a shard straight ahead until its one tile of flight is used up. Spit sets the distance,
 * damage and optional burst before launching; OnFrame spends the distance, and Recycle sets off
 * the burst.
 */
#include "battle/traps/types/grind/Projectile_Grind.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "battle/IHittable.h"
#include "battle/map/MapConstants.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/projectiles/StraightProjectile.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "engine/base/Random.h"
#include "engine/time/FrameTime.h"

void Projectile_Grind::Spit(Vec2 from, Vec2 direction, float hit, std::optional<float> burst) {
    impetus = MapConstants::TileSize;
    damage = hit;
    burstDamage = burst;
    SetSkin(GameRandom().Range(0, static_cast<int>(sprites.size())));
    Launch(from, direction);
}

void Projectile_Grind::OnFrame() {
    Twirl(-1500.0f);
    // The last step is cut to what remains: with 0.3 units left and a step of 0.5 it flies 0.3,
    // and impetus ends at zero.
    const float step = std::min(Speed * Time().delta, impetus);
    impetus -= step;
    Sweep(dir * step);
    if (impetus <= 0.0f) Recycle();
}

void Projectile_Grind::HitTarget(IHittable& target) {
    EquipmentBlows::Hurt(target, damage, AttackType::Physic);
}

void Projectile_Grind::Recycle() {
    // Takes the burst out before using it, so that another Recycle can't set it off again.
    if (const std::optional<float> burst = std::exchange(burstDamage, std::nullopt)) {
        EquipmentBlows::ExplosionCue(GetObject().Position(), EffectDefine::EF_E_BLOOD_1);
        EquipmentBlows::Blast(GetObject().Position(), MapConstants::TileSize, *burst,
                              ActorDefine::ENEMY_LAYER);
    }
    StraightProjectile::Recycle();
}
