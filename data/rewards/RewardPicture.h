#pragma once

#include <string>

#include "data/rewards/ShowRewardData.h"

/// How a reward looks in a `RewardCell`: its picture, and the grade of its frame.
struct RewardPicture {
    std::string sprite;
    int grade = 0;
};
RewardPicture GetRewardPicture(const ShowRewardData& reward);
