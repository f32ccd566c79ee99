#pragma once

#include <array>
#include <limits>

#include "battle/IHittable.h"
#include "engine/physics/Physics.h"

/// What the tricks of several kinds have in common.
namespace Tricks {

inline constexpr float CrushingBlow = std::numeric_limits<float>::max();

// ---- Summoning

/// Another enemy, on the first route. None when there is no such kind, or the battle is over.
Unit* Summon(UnitType type, Vec2 place);
/// The same, but it takes a moment before it enters a portal at `guarded`, so that it is seen.
Unit* SummonGuarded(UnitType type, Vec2 place, Vec2 guarded);
/// In the card dungeon the young one goes on where its parent is on the loop.
void ShareProgress(const Unit& parent, Unit* young);
UnitType TypeOfRow(int unitSheetId);
/// One of `count` places around it, anticlockwise from the right: a tile away, or where the ground ends.
Vec2 RingPoint(const Unit& center, int index, int count);
/// Anywhere in a circle.
Vec2 Scatter(Vec2 center, float radius);

// ---- Who is near

/// The nearest first; places of those who are no allies, or gone, are false.
using Allies = std::array<Ref<Unit>, 20>;
/// In a square of that many tiles around it, itself too.
Allies FindAllies(const Unit& caster, float tiles);
bool IsBarricade(IHittable& hittable);
/// The nearest that stands.
IHittable* FindBarricade(Vec2 center, float radius);

// ---- Blows and shots

/// Where its shots at that place begin.
Vec2 Muzzle(const Unit& shooter, Vec2 target);
/// Nothing but the target is in the way, which is looked along up to `shortOf` before it.
bool HasLineOfFire(const Unit& shooter, IHittable& target, float shortOf);
/// Hurts all on those layers around it, whatever their camp.
void Explode(Unit& bomb, LayerMask layers);
bool IsPortalAt(Vec2 place);

}  // namespace Tricks
