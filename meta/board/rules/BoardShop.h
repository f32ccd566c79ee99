#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "data/rewards/Deal.h"
#include "services/store/PaidOrder.h"

struct MonopolyShop;

/// Where dice come from beside the missions: packs, a video, gems. The day's renewal empties the counts.
namespace BoardShop {

constexpr int SHOPDAYVIDEOCOUNT = 2;
constexpr int DAYDICEBUYCOUNT = 10;
constexpr int GEMCOSTPREDICE = 100;

std::vector<ShowRewardData> RewardsOf(const MonopolyShop& pack);
int PacksLeft(const MonopolyShop& pack);
PaidOrder OrderOf(const MonopolyShop& pack);

/// With a control die for the first video of all.
std::vector<ShowRewardData> VideoRewards();
int VideosLeft();
Receipt TakeVideoRewards();

int DiceLeft();
/// What the slider stands for at that share of its way.
int DiceAt(float share, int most);
float ShareOfDice(int count, int most);
/// Refused beyond today's limit and the player's gems.
Receipt BuyDice(int count);

}  // namespace BoardShop

struct BoardPackOrder {
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(BoardPackOrder);
