#pragma once

#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "data/save/MissionRecords.h"

struct RewardSheet;

/// How a chest is drawn. The defaults do as its rows say.
struct ChestDraw {
    int count = -1;  // records; -1: as many as there are candidates
    enum class Repeats { AsTheRowSays, No, Yes } repeats = Repeats::AsTheRowSays;
    bool onlyReachableCards = false;  // leaves out cards that the player can't have yet
    // Of chests of the shop
    bool isFormat = true;
    bool needGold = true;  // adds the chest's own gold
};

namespace Tools {

/// Draws from a row of rewards, in the order drawn. Cards that the player owns come as chips.
std::vector<ShowRewardData> GetChestReward(const RewardSheet& row, const ChestDraw& draw = {});
/// Draws from all the rows that a chest of the shop names.
std::vector<ShowRewardData> GetChestRewardByShopSheetId(int shopSheetId, const ChestDraw& draw = {});

/// Merges what has the same type and key, and leaves out what comes to nothing. Random blueprints become the
/// ones they turn out to be, in the given list too.
std::vector<ShowRewardData> FormatRewards(std::vector<ShowRewardData>& rewards);
inline std::vector<ShowRewardData> FormatRewards(std::vector<ShowRewardData>&& rewards) {
    return FormatRewards(rewards);
}

std::vector<ShowRewardData> ConvertKeyValuePairsToRewardData(const RewardMap& rewards);
/// The same, merged.
inline std::vector<ShowRewardData> ChangeToRewardDataList(const RewardMap& rewards) {
    return FormatRewards(ConvertKeyValuePairsToRewardData(rewards));
}

}  // namespace Tools
