#pragma once

#include <vector>

#include "data/rewards/Deal.h"

/// Pays what was earned while away, and sells six hours of it at once. Monthly cards raise all amounts here;
/// the save keeps them plain.
namespace IdleRewards {

constexpr int VIDEO_COUNT_LIMIT = 2;
constexpr int GEM_COUNT_LIMIT = 3;  // without monthly cards
constexpr int GEM_START_COUNT = 10;

std::vector<ShowRewardData> GetGathered();
/// The time starts again.
Receipt Collect();

/// The same until it is taken or the chapter pays otherwise.
std::vector<ShowRewardData> PrepareQuickOffer();
int VideoUsesLeft();
int GemUsesLeft();
int GetCurConsumeGem();
Receipt TakeQuickAfterVideo();
Receipt TakeQuickForGems();

}  // namespace IdleRewards
