#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "data/save/SavedTime.h"
#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// What the save keeps of the shop and its packs. Times are milliseconds of the game clock.

struct ShopData {
    std::int64_t lastShopUpdateTime = 0;
    int goldRealFreeCount = 0;
    int goldCardFreeCoutForDaily = 0;
    int gemFreeCount = 0;
    int gemRealFreeCount = 0;
    int dailyRefreshCount = 0;
    int woodChestFreeCount = 0;
    int goldenChestFreeCount = 0;
    std::int64_t woodChestFreeTime = 0;
    std::int64_t goldenChestFreeTime = 0;
    int dailyOffersFreeCount = 0;
    std::vector<ShowRewardData> dailyOffersItems;
    OrderedMap<int, bool> dailyOffersMark;   // shop row -> whether it was taken
    OrderedMap<int, bool> firstMultiReward;  // shop row -> first-purchase bonus still open
    OrderedMap<int, int> itemsBuyCount;
    int openEquipmentChestCount = 0;
    int equipmentChestTicket = 0;
    int equipmentLotteryGemOnce = 0;
    int cardLotteryGemOnce = 0;
    int equipmentLotteryGemTentimes = 0;
    int cardLotteryGemTentimes = 0;
    int equipmentLotteryKeyOnce = 0;
    int cardLotteryKeyOnce = 0;
    int equipmentLotteryKeyTentimes = 0;
    int cardLotteryKeyTentimes = 0;
    int openTrapChestCount = 0;
    int openTrapChestLastTrap = 0;
    int openTrapChestLastPurpleTrap = 0;
    bool firstCardTenLottery = true;
    bool firstCardFiftyGuarantee = false;

    bool operator==(const ShopData&) const = default;

    FIELDS(ShopData, lastShopUpdateTime, goldRealFreeCount, goldCardFreeCoutForDaily, gemFreeCount,
           gemRealFreeCount, dailyRefreshCount, woodChestFreeCount, goldenChestFreeCount, woodChestFreeTime,
           goldenChestFreeTime, dailyOffersFreeCount, dailyOffersItems, dailyOffersMark, firstMultiReward,
           itemsBuyCount, openEquipmentChestCount, equipmentChestTicket, equipmentLotteryGemOnce,
           cardLotteryGemOnce, equipmentLotteryGemTentimes, cardLotteryGemTentimes, equipmentLotteryKeyOnce,
           cardLotteryKeyOnce, equipmentLotteryKeyTentimes, cardLotteryKeyTentimes, openTrapChestCount,
           openTrapChestLastTrap, openTrapChestLastPurpleTrap, firstCardTenLottery, firstCardFiftyGuarantee);
};
struct FlashSaleData {
    OrderedMap<int, int> buyPairs;  // offer -> how often it was bought in this sale
    std::int64_t CDTime = 0;

    bool operator==(const FlashSaleData&) const = default;

    FIELDS(FlashSaleData, buyPairs, CDTime);
};
/// A pack offered for one trap card.
struct CardAssistPack {
    int stId = 0;  // pack row
    int csId = 0;  // trap row
    std::int64_t time = 0;

    bool operator==(const CardAssistPack&) const = default;

    FIELDS(CardAssistPack, stId, csId, time);
};
struct ChallengeMenuShopInfo {
    int id = 0;
    int buyCount = 0;

    bool operator==(const ChallengeMenuShopInfo&) const = default;

    FIELDS(ChallengeMenuShopInfo, id, buyCount);
};
/// Purchases of challenge coins today.
struct ChallengeCoinBuyData {
    int GemBuyTimes = 0;
    int VideoBuyTimes = 0;

    bool operator==(const ChallengeCoinBuyData&) const = default;

    FIELDS(ChallengeCoinBuyData, GemBuyTimes, VideoBuyTimes);
};
struct ChallengeModeData {
    OrderedMap<int, ChallengeMenuShopInfo> menuShopData;  // challenge shop row
    ChallengeCoinBuyData challengeCoinBuyData;

    bool operator==(const ChallengeModeData&) const = default;

    FIELDS(ChallengeModeData, menuShopData, challengeCoinBuyData);
};
struct PeriodicGiftPackItem {
    int purchaseCount = 0;

    bool operator==(const PeriodicGiftPackItem&) const = default;

    FIELDS(PeriodicGiftPackItem, purchaseCount);
};
struct PeriodicGiftPackData {
    std::int64_t timer = 0;  // start of the day on which the period began
    OrderedMap<int, PeriodicGiftPackItem> periodicGiftSignInDic;

    bool operator==(const PeriodicGiftPackData&) const = default;

    FIELDS(PeriodicGiftPackData, timer, periodicGiftSignInDic);
};
struct NewbieSignInItem {
    bool isSign = false;
    bool isVideo = false;

    bool operator==(const NewbieSignInItem&) const = default;

    FIELDS(NewbieSignInItem, isSign, isVideo);
};
struct NewbieSignInData {
    int signInCount = 0;
    std::int64_t lastSignInTime = 0;
    OrderedMap<int, NewbieSignInItem> newbiePackDic;  // day

    bool operator==(const NewbieSignInData&) const = default;

    FIELDS(NewbieSignInData, signInCount, lastSignInTime, newbiePackDic);
};
struct PaymentInfo {
    SavedTime paymentTime;
    std::string paymentLogevent;
    int state = 0;  // `BP_IAP_PayClickState`

    bool operator==(const PaymentInfo&) const = default;

    FIELDS(PaymentInfo, paymentTime, paymentLogevent, state);
};
/// The purchase history.
struct PaymentTimeRecord {
    SavedTime first_recharge_time;
    SavedTime last_recharge_time;
    int paymentCount = 0;
    std::vector<PaymentInfo> paymentinfoList;

    bool operator==(const PaymentTimeRecord&) const = default;

    FIELDS(PaymentTimeRecord, first_recharge_time, last_recharge_time, paymentCount, paymentinfoList);
};
