#pragma once

#include <array>
#include <limits>

#include "battle/IHittable.h"
#include "engine/physics/Physics.h"

/// What the tricks of several kinds have in common.
namespace Tricks {

inline constexpr float CrushingBlow = std::numeric_limits<float>::max();

// ---- Summoning

/// Summons another enemy, on the first route. Returns null when there is no such kind, or the battle is over.
Unit* Summon(UnitType type, Vec2 place);
/// Does the same. When there is a portal at `guarded`, the unit enters it only after a moment, so that it is
/// seen.
Unit* SummonGuarded(UnitType type, Vec2 place, Vec2 guarded);
/// In the card dungeon, lets the young unit go on where its parent is on the loop.
void ShareProgress(const Unit& parent, Unit* young);
UnitType TypeOfRow(int unitSheetId);
/// Returns one of `count` places around the unit, anticlockwise from the right: a tile away, or where the
/// ground ends.
Vec2 RingPoint(const Unit& center, int index, int count);
/// Returns a random place in a circle.
Vec2 Scatter(Vec2 center, float radius);

// ---- Who is near

/// Nearest first. Places of units that are no allies, or gone, are null.
using Allies = std::array<Ref<Unit>, 20>;
/// Returns the allies in a square of that many tiles around the unit, itself too.
Allies FindAllies(const Unit& caster, float tiles);
bool IsBarricade(IHittable& hittable);
/// Returns the nearest barricade that stands, or null.
IHittable* FindBarricade(Vec2 center, float radius);

// ---- Blows and shots

/// Returns where the unit's shots at that place begin.
Vec2 Muzzle(const Unit& shooter, Vec2 target);
/// Tells whether nothing but the target is in the way. The last piece of the way, `shortOf` long, isn't
/// looked at.
bool HasLineOfFire(const Unit& shooter, IHittable& target, float shortOf);
/// Hurts everything on those layers around the unit, whatever its camp.
void Explode(Unit& bomb, LayerMask layers);
bool IsPortalAt(Vec2 place);

}  // namespace Tricks
