#pragma once

#include "battle/traps/Trap.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "data/GameTypes.h"

/// What the entries of several kinds of equipment do. Their damage doesn't belong to a trap: it raises no
/// combo and counts for no trap's achievement.
namespace EquipmentBlows {

/// Returns true with that probability.
bool Chance(float probability);
void Stun(Unit& unit, float seconds);
/// Stuns the unit when it next lands after being tossed up.
void StunOnLanding(Unit& unit, float seconds);
/// Plays the sound and the picture of an explosion.
void ExplosionCue(Vec2 point, std::string_view effect = EffectDefine::EF_EXPLODE);

/// Hurts the target, unless it is dead or the player's own. Returns true when it has died.
bool Hurt(IHittable& target, float value, AttackType type, UnitDeathReason reason = UnitDeathReason::Damage);
/// Hurts everything hostile in the circle, as an explosion.
void Blast(Vec2 center, float radius, float value, LayerMask layers = ActorDefine::TRAP_ATK_LAYER);

}  // namespace EquipmentBlows
