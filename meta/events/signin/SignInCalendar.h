#pragma once

#include <vector>

#include "core/Tools.h"
#include "data/rewards/Deal.h"

struct SignIn;

/// Seven days of gifts, one for each day on which the player comes. Missing a day only delays the rest.
namespace SignInCalendar {

/// Returns whether nothing has been claimed today.
bool IsNewDay();
/// The day to claim next, counted from 1.
int SignInDay();
/// `Done`, `Claim` or `Lock`.
ShowRewardItemState StateOf(int day);
std::vector<ShowRewardData> GetRewards(const SignIn& row);

/// Starts again with the first day when the seventh was claimed on an earlier day.
void MatchCycle();
/// The receipt has the contents of chests, not the chests.
Receipt Claim(int day);
/// Grants the rewards of a claimed day again, once, after a video. Chests are drawn anew.
Receipt ClaimAgain(int day);

}  // namespace SignInCalendar
