#pragma once

#include <vector>

class MapCell;
class WishingPoolOffer;
struct ChallengeBuff;

/// The choices that the sensible player makes in the endless challenge.
namespace EndlessHand {

/// Chooses the piece of map with the most floor for enemies to walk over.
std::size_t ChoosePiece(const std::vector<MapCell>& offer);
std::size_t ChooseBuff(const std::vector<const ChallengeBuff*>& offer);

/// Buys the packs of traps that do damage. Returns true while the player has to save for one.
bool SavesForPack(WishingPoolOffer& pool);
/// Estimates the damage per second that a new offer would bring for each blood stone. Gives 0 while the
/// player has cards without a place for them.
float WorthOfRedraw(const WishingPoolOffer& pool);

}  // namespace EndlessHand
