#pragma once

#include <optional>

#include "data/GameTypes.h"
#include "engine/base/Math.h"

class IHittable;
class Trap;
class ParticleSystem;
class Unit;

// What several kinds of traps, and their equipment, do alike.

/// Alive, not of the player's camp, and within that reach: for what outlasts its trap.
bool IsFoe(IHittable& target, TrapUsableRange reach = TrapUsableRange::All);
/// So much damage for each level of the trap's card, with its attack bonus.
float GainByLevel(const Trap& trap, float perLevel);
/// Into the air, until it has come to rest.
void TossUp(Unit& unit);

/// What each tick of a burn deals, so that it comes to `total` in that time.
float BurnPerSecond(float total, float seconds);
/// Adds one more burn to those that the unit has.
void Ignite(Unit& unit, float total, float seconds, bool isSticky = false);

/// The direction into a whirl: along `toCenter`, but passing the centre by `aside`; positive is
/// anticlockwise.
Vec2 SwirlDirection(Vec2 toCenter, float aside);

/// The seconds of the long stun that a talent gives to lightning, when luck has it.
std::optional<float> DrawLightningStun();
/// Anywhere in the circle around the origin, each place as likely.
Vec2 DrawPointInCircle(float radius);

/// Gives the player blood stones, and shows there how many.
void PayBloodStones(int amount, Vec2 place);
/// Plays a jet of particles, with its children, so that it goes that far.
void PlayAlong(ParticleSystem& jet, float length);
