#pragma once

#include <vector>

#include "data/rewards/ShowRewardData.h"

/// What the account's levels leave to choose. One choice spends all that are pending.
namespace LevelUp {

/// Also the place in the save's `levelBonusCount`.
enum class Choice { Quality, Quantity, Both };

struct Offer {
    std::vector<ShowRewardData> rewards;  // of the earliest pending level, granted already
    int quality = 1;                      // per cent more
    int quantity = 1;
};

Offer GetOffer();
/// False when nothing is pending.
bool Choose(Choice choice);

}  // namespace LevelUp
