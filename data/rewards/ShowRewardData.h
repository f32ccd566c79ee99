#pragma once

#include <vector>

#include "data/ReportNames.h"
#include "data/rewards/ShowRewardType.h"
#include "engine/base/Describe.h"

/// One reward, as missions, passes, chests, mails and battles name it. The meaning of the key depends on the
/// type: see `ShowRewardType`.
struct ShowRewardData {
    ShowRewardType rewardType = ShowRewardType::Gold;
    int rdKey = 0;
    int rdValue = 0;
    /// What was drawn for a random reward. It is drawn once and copied along, so that the player gets what
    /// was shown; it isn't saved.
    std::vector<ShowRewardData> otherReward;

    ShowRewardData() = default;
    ShowRewardData(ShowRewardType rewardType, int rdKey, int rdValue)
        : rewardType(rewardType), rdKey(rdKey), rdValue(rdValue) {}

    /// Is true for the same thing, whatever the amount.
    bool IsSame(const ShowRewardData& other) const {
        return rewardType == other.rewardType && rdKey == other.rdKey;
    }

    /// Is false for heroes, avatars, frames and equipment: each such reward is one, whatever its amount.
    bool IsCounted() const;
    /// Takes in another reward of the same thing; false when they stay two, as two rings do.
    bool Absorb(const ShowRewardData& other);

    /// Draws the parts of a random reward, unless they have been drawn already.
    void InitOtherReward();

    /// Gives the reward to the player, except chests, which are opened in their window. Granting it twice
    /// gives it twice, with the same random parts.
    void SendReward(DTLogEvent::Source source = DTLogEvent::common_source::none, bool savePlayerData = false);

    bool operator==(const ShowRewardData&) const = default;

    FIELDS(ShowRewardData, rewardType, rdKey, rdValue);
};

/// Makes rewards from three parallel columns of a table row.
std::vector<ShowRewardData> RewardsOfColumns(const std::vector<int>& types, const std::vector<int>& keys,
                                             const std::vector<int>& amounts);

enum class ItemDataType { GOLD, TRAP };

/// A smaller grant: gold, or cards of one trap.
struct ItemData {
    ItemDataType type = ItemDataType::GOLD;
    int itemId = 0;
    int num = 0;

    void AddItemToPlayer(DTLogEvent::Source source) const;
};
