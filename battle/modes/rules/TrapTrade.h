#pragma once

#include <vector>

#include "data/GameTypes.h"

class TileBase;
class Trap;
struct TrapCharacter;
struct TrapSheet;

// Building, teaching and selling traps in a battle. A price is taken when the trap stands, or the trait is
// learnt.

/// What the player has brought and could build on that tile; in an endless run, the cards of its bag.
std::vector<const TrapSheet*> GetBuildableTraps(const TileBase& tile, bool isOnlyDemon, bool isMoving);
/// Where a trap on that wall may look: not at other walls.
std::vector<Direction> GetOpenDirections(const TileBase& wall);
/// Of a trait's trap in this battle: how many tiers it may learn.
int GetTrapGrade(TrapType trap);

bool CanPayTrap(TrapType trap);
/// None when the player can't pay, or the tile is taken by now. `posIndex` is the neighbour where a spawner's
/// units appear, 8 for other traps.
Trap* BuyTrap(TileBase& tile, const TrapSheet& row, Direction direction, int posIndex = 8);

enum class TraitSale { Done, TooDear, Locked, NoMoreInThisBattle };
/// Whether the trap may learn it at all; says nothing of the price.
TraitSale CheckTrait(const Trap& trap);
/// `branch` from 1.
TraitSale BuyTrait(Trap& trap, int branch);

/// False when there is nothing to sell, or not yet. What cost nothing brings nothing, but goes too.
bool SellTrap(TileBase& tile);
