#pragma once

#include <cstdint>

/// Stamina is the price of a campaign battle. One point returns every five minutes until the player has the
/// most that he can hold by himself; what he buys or wins may go beyond.
namespace Stamina {

/// Hands out what has returned until `now` (UTC milliseconds), also while the game was closed. The
/// milliseconds to the next point; 0 when none is coming.
std::int64_t Recover(std::int64_t now);

enum class Purchase { Done, NoneLeftToday, TooFewGems };
Purchase BuyWithGems();

bool CanWatchVideo();
/// After an advert that was watched to its end.
void GrantForVideo();

}  // namespace Stamina
