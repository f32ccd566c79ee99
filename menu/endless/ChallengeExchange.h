#pragma once

#include <vector>

#include "data/rewards/Deal.h"

struct ChallengeShop;

/// What challenge coins buy, and how they are bought.
namespace ChallengeExchange {

std::vector<ShowRewardData> RewardsOf(const ChallengeShop& row);
int PriceOf(const ChallengeShop& row);
bool CanPay(const ChallengeShop& row);
/// How often it can still be bought: in this week, or at all.
int ExchangesLeft(const ChallengeShop& row);
Receipt Exchange(const ChallengeShop& row);

// How many more purchases of coins are allowed today.
int GemBuysLeft();
int VideoBuysLeft();
Receipt BuyCoinsWithGems();
/// Called after the ad was watched.
Receipt TakeCoinsOfVideo();

}  // namespace ChallengeExchange
