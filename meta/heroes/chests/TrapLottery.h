#pragma once

#include <vector>

#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "data/save/ShopRecords.h"

/// The card chest: its pools, its two guarantees, and the ten fixed cards that come first.
namespace TrapLottery {

constexpr int ConsumeGem = 150, ConsumeGemTen = 1400;
constexpr int ForceBonus = 10, ForcePurpleBonus = 50;
constexpr int SHOPSHEETID = 11544, SHOPSHEETIDTEN = 11551, SHOPSHEETIDFIFTY = 11552;

/// Draws cards and updates the counters in `shop`. Empty when a pool has nothing to give.
std::vector<ShowRewardData> Draw(int num, ShopData& shop);
/// Buys one draw or ten, for keys or gems.
Receipt Buy(int num, bool withKeys);

}  // namespace TrapLottery
