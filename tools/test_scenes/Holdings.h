#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "data/rewards/ShowRewardData.h"

/// Amounts by name, such as "Gold" or "Card 5009". Zeros are left out.
using Holdings = std::map<std::string, std::int64_t>;

/// Gives what the player owns of everything that a reward can add to, but for experience, avatars and frames.
Holdings Owned();
/// Adds rewards, under the names that `Owned` gives them.
Holdings Plus(Holdings holdings, const std::vector<ShowRewardData>& rewards);
