#pragma once

#include <cstdint>

/// Stamina is the price of a campaign battle. One point returns every five minutes until the player's maximum
/// is reached; stamina that is bought or won may exceed it.
namespace Stamina {

/// Adds the points that have returned until `now` (UTC milliseconds), also while the game was closed. Returns
/// the milliseconds until the next point, or 0 when stamina is full.
std::int64_t Recover(std::int64_t now);

enum class Purchase { Done, NoneLeftToday, TooFewGems };
Purchase BuyWithGems();

bool CanWatchVideo();
/// Called after an ad that was watched to its end.
void GrantForVideo();

}  // namespace Stamina
