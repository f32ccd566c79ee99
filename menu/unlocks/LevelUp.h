#pragma once

#include <vector>

#include "data/rewards/ShowRewardData.h"

/// The choice that a new level of the account brings. One choice settles all levels that are still pending.
namespace LevelUp {

/// The value is also the place in the save's `levelBonusCount`.
enum class Choice { Quality, Quantity, Both };

struct Offer {
    std::vector<ShowRewardData> rewards;  // of the earliest pending level; already granted
    int quality = 1;                      // in per cent, added to the bonus so far
    int quantity = 1;
};

Offer GetOffer();
/// Returns false when no level is pending.
bool Choose(Choice choice);

}  // namespace LevelUp
