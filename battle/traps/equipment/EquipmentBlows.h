#pragma once

#include "battle/traps/Trap.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "data/GameTypes.h"

/// What the entries of several kinds of equipment do. Their damage is no trap's: it raises no combo and
/// counts for no trap's achievement.
namespace EquipmentBlows {

/// True with that probability.
bool Chance(float probability);
void Stun(Unit& unit, float seconds);
/// Stuns it when it is next down from being tossed up.
void StunOnLanding(Unit& unit, float seconds);
/// The sound and the picture of an explosion.
void ExplosionCue(Vec2 point, std::string_view effect = EffectDefine::EF_EXPLODE);

/// Nothing happens to the dead and to the player's own. True when this was its end.
bool Hurt(IHittable& target, float value, AttackType type, UnitDeathReason reason = UnitDeathReason::Damage);
/// An explosion that hurts everything hostile in the circle.
void Blast(Vec2 center, float radius, float value, LayerMask layers = ActorDefine::TRAP_ATK_LAYER);

}  // namespace EquipmentBlows
