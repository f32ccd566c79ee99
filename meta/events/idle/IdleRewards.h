#pragma once

#include <vector>

#include "data/rewards/Deal.h"

/// Pays what was earned while away, and sells six hours of it at once. Monthly cards raise all amounts here;
/// the save has them without that bonus.
namespace IdleRewards {

constexpr int VIDEO_COUNT_LIMIT = 2;
constexpr int GEM_COUNT_LIMIT = 3;  // monthly cards raise it
constexpr int GEM_START_COUNT = 10;

std::vector<ShowRewardData> GetGathered();
/// Grants what was gathered and starts the time anew.
Receipt Collect();

/// The offer stays the same until it is taken, or until the player's chapter pays another amount.
std::vector<ShowRewardData> PrepareQuickOffer();
int VideoUsesLeft();
int GemUsesLeft();
int GetCurConsumeGem();
Receipt TakeQuickAfterVideo();
Receipt TakeQuickForGems();

}  // namespace IdleRewards
