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

/// `Claim` for every level that is reached, though only the next one can be claimed.
ShowRewardItemState GetState(PassArgRewardType track, int level);
bool IsNextToClaim(PassArgRewardType track, int level);

/// The receipt has the contents of chests, not the chests. This is also true of `GetAllReward`.
Receipt Claim(PassArgRewardType track, int level);
bool IsAnyLevelToClaim();
/// Claims all levels that are reached on both tracks, but not the gold pool.
Receipt GetAllReward();

/// Gold for the experience beyond the last level that hasn't been claimed.
int GetPoolGold();
Receipt ClaimPoolGold();

/// Buys the level after `level` for gems. Does nothing if the season or the player's level has changed since
/// the page was shown.
bool UpgradeLevel(int season, int level);

}  // namespace PassRewards
