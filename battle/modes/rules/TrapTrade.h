#pragma once

#include <vector>

#include "data/GameTypes.h"

class TileBase;
class Trap;
struct TrapCharacter;
struct TrapSheet;

// Building, teaching and selling traps in a battle. A price is taken when the trap stands, or the trait is
// learnt.

/// Returns the traps that the player has brought and could build on that tile; in an endless run, those in
/// the card bag.
std::vector<const TrapSheet*> GetBuildableTraps(const TileBase& tile, bool isOnlyDemon, bool isMoving);
/// Returns the directions in which a trap on that wall may look: not at other walls.
std::vector<Direction> GetOpenDirections(const TileBase& wall);
/// Returns how many tiers of traits the trap may learn in this battle.
int GetTrapGrade(TrapType trap);

bool CanPayTrap(TrapType trap);
/// Returns null when the player can't pay, or the tile is taken by now. `posIndex` is the neighbour where a
/// spawner's units appear, 8 for other traps.
Trap* BuyTrap(TileBase& tile, const TrapSheet& row, Direction direction, int posIndex = 8);

enum class TraitSale { Done, TooDear, Locked, NoMoreInThisBattle };
/// Tells whether the trap may learn another trait at all, whatever the price.
TraitSale CheckTrait(const Trap& trap);
/// `branch` counts from 1.
TraitSale BuyTrait(Trap& trap, int branch);

/// Returns false when there is nothing to sell, or not yet. A trap that cost nothing is removed too, but
/// brings nothing.
bool SellTrap(TileBase& tile);
