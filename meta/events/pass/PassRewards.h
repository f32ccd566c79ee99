#pragma once

#include <array>
#include <vector>

#include "core/Tools.h"
#include "data/rewards/Deal.h"

struct BattlePass;

enum class PassArgRewardType { None, Free, Gold };

/// What the levels of the current season give, and how it is claimed: on each track strictly in order.
namespace PassRewards {

inline constexpr std::array Tracks{PassArgRewardType::Free, PassArgRewardType::Gold};

std::vector<ShowRewardData> GetFreeReward(const BattlePass& row);
std::vector<ShowRewardData> GetPayReward(const BattlePass& row);
std::vector<ShowRewardData> GetReward(PassArgRewardType track, int level);

/// `Claim` for all levels that are reached, though only the next one can be claimed.
ShowRewardItemState GetState(PassArgRewardType track, int level);
bool IsNextToClaim(PassArgRewardType track, int level);

/// A chest is opened into the receipt, here as below.
Receipt Claim(PassArgRewardType track, int level);
/// Both tracks, but not the gold pool.
Receipt GetAllReward();

/// What the experience beyond the last level has brought.
int GetPoolGold();
Receipt ClaimPoolGold();

/// Buys the level after `level` for gems, if the player still stands there in that season and it still runs.
bool UpgradeLevel(int season, int level);

}  // namespace PassRewards
