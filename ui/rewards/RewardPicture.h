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
    /// True when the key is unknown, so that the picture of the reward's type stands in.
    bool isStandIn = false;
};
/// Logs an error for an unknown type or key; `where` names the place in that message.
RewardPicture GetRewardPicture(const ShowRewardData& reward, std::string_view where = "a page");
/// Gives the picture that stands for any reward of that type.
RewardPicture GetKindPicture(ShowRewardType type);

/// Checks that the type and key name something that can be shown and granted. For rewards that come from
/// outside.
bool IsKnownReward(const ShowRewardData& reward);
/// Is true for types whose key means nothing: all gold is the same to the player.
bool IsKeyless(ShowRewardType type);
/// Sums rewards for showing them: those of a keyless type become one, at the place of the first, and random
/// cards become the cards that were drawn.
std::vector<ShowRewardData> SumForDisplay(const std::vector<ShowRewardData>& rewards);
/// Gives the name of the trap, hero or item; for other rewards that of their type.
std::string GetRewardName(const ShowRewardData& reward);
