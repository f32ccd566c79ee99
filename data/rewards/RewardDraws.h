#pragma once

#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "data/save/MissionRecords.h"

struct RewardSheet;

/// How a chest is drawn. The defaults follow the chest's row.
struct ChestDraw {
    int count = -1;  // how many rewards; -1: as many as there are candidates
    enum class Repeats { AsTheRowSays, No, Yes } repeats = Repeats::AsTheRowSays;
    bool onlyReachableCards = false;  // leaves out cards that the player can't have yet
    // Only for chests of the shop
    bool isFormat = true;
    bool needGold = true;  // adds the chest's own gold
};

namespace Tools {

/// Draws from a row of rewards and returns them in the order drawn. Cards that the player owns become chips.
std::vector<ShowRewardData> GetChestReward(const RewardSheet& row, const ChestDraw& draw = {});
/// Draws from all the reward rows that a chest of the shop names.
std::vector<ShowRewardData> GetChestRewardByShopSheetId(int shopSheetId, const ChestDraw& draw = {});
/// Lists everything that can be drawn from a chest of the shop, in the order of its reward rows, and the
/// chest's own gold.
std::vector<ShowRewardData> ListChestCandidates(int shopSheetId);

/// Adds the reward to an equal one of the list or, when there is none, at its end.
const ShowRewardData& MergeInto(std::vector<ShowRewardData>& list, const ShowRewardData& reward);
/// Merges rewards of the same type and key that can be counted, and drops those with an amount below 1.
/// Random blueprints are replaced by the ones drawn for them, in the given list too.
std::vector<ShowRewardData> FormatRewards(std::vector<ShowRewardData>& rewards);
inline std::vector<ShowRewardData> FormatRewards(std::vector<ShowRewardData>&& rewards) {
    return FormatRewards(rewards);
}

std::vector<ShowRewardData> ConvertKeyValuePairsToRewardData(const RewardMap& rewards);
/// Converts them, too, and merges those of the same type and key.
inline std::vector<ShowRewardData> ChangeToRewardDataList(const RewardMap& rewards) {
    return FormatRewards(ConvertKeyValuePairsToRewardData(rewards));
}

}  // namespace Tools
