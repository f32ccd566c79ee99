#pragma once

#include <vector>

class MapCell;
class WishingPoolOffer;
struct ChallengeBuff;

/// What the sensible player knows of an endless run.
namespace EndlessHand {

/// The one with most floor to walk over.
std::size_t ChoosePiece(const std::vector<MapCell>& offer);
std::size_t ChooseBuff(const std::vector<const ChallengeBuff*>& offer);

/// Buys the packs of traps that hurt. True while he has to save for one.
bool SavesForPack(WishingPoolOffer& pool);
/// The damage a second that he hopes for from a new offer, for each blood stone. None while he has cards that
/// find no place.
float WorthOfRedraw(const WishingPoolOffer& pool);

}  // namespace EndlessHand
