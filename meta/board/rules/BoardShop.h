#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "data/rewards/Deal.h"
#include "services/store/PaidOrder.h"

struct MonopolyShop;

/// Sells dice, which otherwise come from missions: in packs, for videos and for gems. The limits are counted
/// anew each day.
namespace BoardShop {

constexpr int SHOPDAYVIDEOCOUNT = 2;
constexpr int DAYDICEBUYCOUNT = 10;
constexpr int GEMCOSTPREDICE = 100;

std::vector<ShowRewardData> RewardsOf(const MonopolyShop& pack);
int PacksLeft(const MonopolyShop& pack);
PaidOrder OrderOf(const MonopolyShop& pack);

/// The very first video also brings a control die.
std::vector<ShowRewardData> VideoRewards();
int VideosLeft();
Receipt TakeVideoRewards();

int DiceLeft();
/// The number of dice that the slider stands for at this share of its length.
int DiceAt(float share, int most);
float ShareOfDice(int count, int most);
/// Refused when it exceeds today's limit or the player's gems.
Receipt BuyDice(int count);

}  // namespace BoardShop

struct BoardPackOrder {
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(BoardPackOrder);
