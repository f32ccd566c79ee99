#pragma once

#include <vector>

#include "data/rewards/Deal.h"

struct ChallengeShop;

/// What challenge coins buy, and how they are bought.
namespace ChallengeExchange {

std::vector<ShowRewardData> RewardsOf(const ChallengeShop& row);
int PriceOf(const ChallengeShop& row);
bool CanPay(const ChallengeShop& row);
/// In this week, or for good.
int ExchangesLeft(const ChallengeShop& row);
Receipt Exchange(const ChallengeShop& row);

// Today
int GemBuysLeft();
int VideoBuysLeft();
Receipt BuyCoinsWithGems();
/// After the video.
Receipt TakeCoinsOfVideo();

}  // namespace ChallengeExchange
