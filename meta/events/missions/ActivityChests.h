#pragma once

#include <string_view>
#include <vector>

#include "data/rewards/Deal.h"

/// The chests of the mission window: five each for the points of the day, the points of the week and ten days
/// played, and one for every ten videos.
namespace ActivityChests {

enum class Track { DailyMission, WeeklyMission, SignIn };
enum class StepGraphicType { PreOpen, Opened, Short };

constexpr int StepCount = 5;

struct Step {
    int threshold = 0;
    StepGraphicType state = StepGraphicType::Short;
    std::vector<ShowRewardData> rewards;
};
struct Bar {
    int score = 0;
    float share = 0.0f;
    std::vector<Step> steps;
};

Bar GetBar(Track track);
bool HasReadyChest(Track track);
/// `index` counts from 0.
Receipt Claim(Track track, int index);

/// Reads one list of rewards from each group in braces, as in "{0}{1, 8}". Skips empty groups and whatever is
/// no number.
std::vector<std::vector<ShowRewardData>> ParseRewards(std::string_view types, std::string_view keys,
                                                      std::string_view amounts);

constexpr int Max_DM_RD_COUNT = 10;
constexpr int VideoChest = 11604;  // its row in the shop

int GetVideoCount();
Receipt ClaimVideoChest();

}  // namespace ActivityChests
