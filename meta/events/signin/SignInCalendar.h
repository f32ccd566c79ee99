#pragma once

#include <vector>

#include "core/Tools.h"
#include "data/rewards/Deal.h"

struct SignIn;

/// Seven days of gifts, one on each day that the player comes; a day that is missed only puts off the rest.
namespace SignInCalendar {

/// Nothing has been claimed today.
bool IsNewDay();
/// The one to claim next, from 1.
int SignInDay();
/// `Done`, `Claim` or `Lock`.
ShowRewardItemState StateOf(int day);
std::vector<ShowRewardData> GetRewards(const SignIn& row);

/// The day after the seventh begins with the first again.
void MatchCycle();
/// Chests come as what was in them.
Receipt Claim(int day);
/// For a video, once: a claimed day's rewards again, with chests drawn anew.
Receipt ClaimAgain(int day);

}  // namespace SignInCalendar
