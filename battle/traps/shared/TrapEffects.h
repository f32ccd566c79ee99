#pragma once

#include <optional>

#include "data/GameTypes.h"
#include "engine/base/Math.h"

class IHittable;
class Trap;
class ParticleSystem;
class Unit;

// What several kinds of traps, and their equipment, do alike.

/// Tells whether the target is alive, not of the player's camp, and within that reach. For things that
/// outlast their trap.
bool IsFoe(IHittable& target, TrapUsableRange reach = TrapUsableRange::All);
/// Returns so much damage for each level of the trap's card, with its attack bonus.
float GainByLevel(const Trap& trap, float perLevel);
/// Tosses the unit into the air, until it has come to rest.
void TossUp(Unit& unit);

/// Returns what each tick of a burn deals, so that it comes to `total` in that time.
float BurnPerSecond(float total, float seconds);
/// Adds one more burn to those that the unit has.
void Ignite(Unit& unit, float total, float seconds, bool isSticky = false);

/// Returns the direction into a whirl: along `toCenter`, but passing the centre by `aside`; positive is
/// anticlockwise.
Vec2 SwirlDirection(Vec2 toCenter, float aside);

/// Returns the seconds of the long stun that a talent sometimes gives to lightning; nullopt when it doesn't
/// come.
std::optional<float> DrawLightningStun();
/// Returns a random point in the circle around the origin, each one as likely.
Vec2 DrawPointInCircle(float radius);

/// Gives the player blood stones, and shows the number at that place.
void PayBloodStones(int amount, Vec2 place);
/// Plays a jet of particles, with its children, so that it goes that far.
void PlayAlong(ParticleSystem& jet, float length);
