#pragma once

struct PlayerDataStruct;

/// When one copy of a game takes another one's place, the player keeps what was bought for good in either.
namespace KeptPayments {

/// Gives the player what was paid for in the replaced game and is missing here: heroes, growth funds, the
/// blessing pack, newcomer packs, gold passes with their levels, and the days of the monthly cards. What was
/// claimed for them there is gone with that game's purse, so it can be claimed here. Returns whether anything
/// was missing.
bool TakeOver(PlayerDataStruct replaced);

}  // namespace KeptPayments
