#pragma once

#include <string>
#include <vector>

#include "data/rewards/ShowRewardData.h"

/// How a reward looks in a `RewardCell`: its picture, the grade of its frame, and the small sign in its
/// corner.
struct RewardPicture {
    std::string sprite;
    int grade = 0;
    std::string sign = {};
    /// The key names nothing, and the picture of its kind stands in.
    bool isStandIn = false;
};
/// A type or key that means nothing is an error, which names `where` it was to be shown.
RewardPicture GetRewardPicture(const ShowRewardData& reward, std::string_view where = "a page");
/// Any reward of that type.
RewardPicture GetKindPicture(ShowRewardType type);

/// Whether its type and key name something that can be shown and granted: for rewards from outside.
bool IsKnownReward(const ShowRewardData& reward);
/// Gold is gold, whatever its key: it is one thing to the player.
bool IsKeyless(ShowRewardType type);
/// For showing them: keyless rewards of a type become one, where the first stood, and random cards that were
/// granted are what they became.
std::vector<ShowRewardData> SumForDisplay(const std::vector<ShowRewardData>& rewards);
/// The name of the trap, hero or item; else that of its kind.
std::string GetRewardName(const ShowRewardData& reward);
