#include "menu/endless/ChallengeExchange.h"

#include <algorithm>

#include "battle/modes/endless/ChallengeRun.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "engine/base/Numbers.h"
#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"

namespace {

constexpr int CoinKey = 11;

ChallengeModeData& ExchangeRecord() {
    return PlayerData::Instance().data.challengeModeData;
}

}  // namespace

std::vector<ShowRewardData> ChallengeExchange::RewardsOf(const ChallengeShop& row) {
    return RewardsOfColumns(row.rdTypeList, row.rdValueKey, row.rdValueList);
}

int ChallengeExchange::PriceOf(const ChallengeShop& row) {
    return RoundHalfEven(row.costCount);
}

bool ChallengeExchange::CanPay(const ChallengeShop& row) {
    return PlayerData::Instance().data.challengeCoin >= PriceOf(row);
}

int ChallengeExchange::ExchangesLeft(const ChallengeShop& row) {
    const ChallengeMenuShopInfo* bought = ExchangeRecord().menuShopData.Find(row.id);
    return std::max(row.maxExchange - (bought ? bought->buyCount : 0), 0);
}

Receipt ChallengeExchange::Exchange(const ChallengeShop& row) {
    const auto count = [&row] {
        ChallengeMenuShopInfo& bought = ExchangeRecord().menuShopData[row.id];
        bought.id = row.id;
        ++bought.buyCount;
        ChallengeRun::Report("VD_ChallengeShopID" + std::to_string(row.id) + "_Times");
    };
    return Settle({.source = DTLogEvent::common_source::challengeMenuShop,
                   .check = [&row] { return ExchangesLeft(row) > 0 && CanPay(row); },
                   .rewards = RewardsOf(row),
                   .charge = [&row] { return PlayerData::Instance().ConsumeChallengeCoin(PriceOf(row)); },
                   .mark = count});
}

int ChallengeExchange::GemBuysLeft() {
    return std::max(
        Globality::BuyChallengeCoin_GemBuyTimes - ExchangeRecord().challengeCoinBuyData.GemBuyTimes, 0);
}

int ChallengeExchange::VideoBuysLeft() {
    return std::max(
        Globality::BuyChallengeCoin_VideoBuyTimes - ExchangeRecord().challengeCoinBuyData.VideoBuyTimes, 0);
}

Receipt ChallengeExchange::BuyCoinsWithGems() {
    PlayerData& player = PlayerData::Instance();
    constexpr int Price = Globality::BuyChallengeCoin_GemCost;
    return Settle(
        {.source = DTLogEvent::challengeCoin_get_source::costGem,
         .check = [&player] { return GemBuysLeft() > 0 && player.CampareGem(Price); },
         .rewards = {{ShowRewardType::ChallengeCoin, CoinKey, Globality::BuyChallengeCoin_GemBuyValue}},
         .charge =
             [&player] { return player.CostGem(Price, DTLogEvent::gem_spend_source::buyChallengeCoin); },
         .mark = [] { ++ExchangeRecord().challengeCoinBuyData.GemBuyTimes; },
         .afterGrant = [] { SocialManager::Instance().LogEvent("Game_ChallengeCoin", "ChallengeDiamond"); }});
}

Receipt ChallengeExchange::TakeCoinsOfVideo() {
    const auto report = [] {
        SocialManager::Instance().LogEvent("Game_ChallengeCoin", "ChallengeCoinFree");
        IAPLogDataMgr::Accout_CloseLevel_LogEvent("BP_RewardShow", "ChallengeCoinUp");
    };
    return Settle(
        {.source = DTLogEvent::challengeCoin_get_source::video,
         .check = [] { return VideoBuysLeft() > 0; },
         .rewards = {{ShowRewardType::ChallengeCoin, CoinKey, Globality::BuyChallengeCoin_VideoBuyValue}},
         .mark = [] { ++ExchangeRecord().challengeCoinBuyData.VideoBuyTimes; },
         .afterGrant = report});
}
