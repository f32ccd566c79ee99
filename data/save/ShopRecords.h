#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "data/save/SavedTime.h"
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
    OrderedMap<int, bool> dailyOffersMark;   // shop row -> taken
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
};
template <class Visitor>
void Describe(Visitor& visitor, ShopData& record) {
    visitor("lastShopUpdateTime", record.lastShopUpdateTime);
    visitor("goldRealFreeCount", record.goldRealFreeCount);
    visitor("goldCardFreeCoutForDaily", record.goldCardFreeCoutForDaily);
    visitor("gemFreeCount", record.gemFreeCount);
    visitor("gemRealFreeCount", record.gemRealFreeCount);
    visitor("dailyRefreshCount", record.dailyRefreshCount);
    visitor("woodChestFreeCount", record.woodChestFreeCount);
    visitor("goldenChestFreeCount", record.goldenChestFreeCount);
    visitor("woodChestFreeTime", record.woodChestFreeTime);
    visitor("goldenChestFreeTime", record.goldenChestFreeTime);
    visitor("dailyOffersFreeCount", record.dailyOffersFreeCount);
    visitor("dailyOffersItems", record.dailyOffersItems);
    visitor("dailyOffersMark", record.dailyOffersMark);
    visitor("firstMultiReward", record.firstMultiReward);
    visitor("itemsBuyCount", record.itemsBuyCount);
    visitor("openEquipmentChestCount", record.openEquipmentChestCount);
    visitor("equipmentChestTicket", record.equipmentChestTicket);
    visitor("equipmentLotteryGemOnce", record.equipmentLotteryGemOnce);
    visitor("cardLotteryGemOnce", record.cardLotteryGemOnce);
    visitor("equipmentLotteryGemTentimes", record.equipmentLotteryGemTentimes);
    visitor("cardLotteryGemTentimes", record.cardLotteryGemTentimes);
    visitor("equipmentLotteryKeyOnce", record.equipmentLotteryKeyOnce);
    visitor("cardLotteryKeyOnce", record.cardLotteryKeyOnce);
    visitor("equipmentLotteryKeyTentimes", record.equipmentLotteryKeyTentimes);
    visitor("cardLotteryKeyTentimes", record.cardLotteryKeyTentimes);
    visitor("openTrapChestCount", record.openTrapChestCount);
    visitor("openTrapChestLastTrap", record.openTrapChestLastTrap);
    visitor("openTrapChestLastPurpleTrap", record.openTrapChestLastPurpleTrap);
    visitor("firstCardTenLottery", record.firstCardTenLottery);
    visitor("firstCardFiftyGuarantee", record.firstCardFiftyGuarantee);
}

struct FlashSaleData {
    OrderedMap<int, int> buyPairs;  // offer -> bought in this sale
    std::int64_t CDTime = 0;

    bool operator==(const FlashSaleData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, FlashSaleData& record) {
    visitor("buyPairs", record.buyPairs);
    visitor("CDTime", record.CDTime);
}

/// A pack offered for one trap card.
struct CardAssistPack {
    int stId = 0;  // pack row
    int csId = 0;  // trap row
    std::int64_t time = 0;

    bool operator==(const CardAssistPack&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, CardAssistPack& record) {
    visitor("stId", record.stId);
    visitor("csId", record.csId);
    visitor("time", record.time);
}

struct ChallengeMenuShopInfo {
    int id = 0;
    int buyCount = 0;

    bool operator==(const ChallengeMenuShopInfo&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, ChallengeMenuShopInfo& record) {
    visitor("id", record.id);
    visitor("buyCount", record.buyCount);
}

/// Purchases of challenge coins today.
struct ChallengeCoinBuyData {
    int GemBuyTimes = 0;
    int VideoBuyTimes = 0;

    bool operator==(const ChallengeCoinBuyData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, ChallengeCoinBuyData& record) {
    visitor("GemBuyTimes", record.GemBuyTimes);
    visitor("VideoBuyTimes", record.VideoBuyTimes);
}

struct ChallengeModeData {
    OrderedMap<int, ChallengeMenuShopInfo> menuShopData;  // challenge shop row
    ChallengeCoinBuyData challengeCoinBuyData;

    bool operator==(const ChallengeModeData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, ChallengeModeData& record) {
    visitor("menuShopData", record.menuShopData);
    visitor("challengeCoinBuyData", record.challengeCoinBuyData);
}

struct PeriodicGiftPackItem {
    int purchaseCount = 0;

    bool operator==(const PeriodicGiftPackItem&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, PeriodicGiftPackItem& record) {
    visitor("purchaseCount", record.purchaseCount);
}

struct PeriodicGiftPackData {
    std::int64_t timer = 0;  // start of the day on which the period began
    OrderedMap<int, PeriodicGiftPackItem> periodicGiftSignInDic;

    bool operator==(const PeriodicGiftPackData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, PeriodicGiftPackData& record) {
    visitor("timer", record.timer);
    visitor("periodicGiftSignInDic", record.periodicGiftSignInDic);
}

struct NewbieSignInItem {
    bool isSign = false;
    bool isVideo = false;

    bool operator==(const NewbieSignInItem&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, NewbieSignInItem& record) {
    visitor("isSign", record.isSign);
    visitor("isVideo", record.isVideo);
}

struct NewbieSignInData {
    int signInCount = 0;
    std::int64_t lastSignInTime = 0;
    OrderedMap<int, NewbieSignInItem> newbiePackDic;  // day

    bool operator==(const NewbieSignInData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, NewbieSignInData& record) {
    visitor("signInCount", record.signInCount);
    visitor("lastSignInTime", record.lastSignInTime);
    visitor("newbiePackDic", record.newbiePackDic);
}

struct PaymentInfo {
    SavedTime paymentTime;
    std::string paymentLogevent;
    int state = 0;  // what was pressed

    bool operator==(const PaymentInfo&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, PaymentInfo& record) {
    visitor("paymentTime", record.paymentTime);
    visitor("paymentLogevent", record.paymentLogevent);
    visitor("state", record.state);
}

/// The purchase history.
struct PaymentTimeRecord {
    SavedTime first_recharge_time;
    SavedTime last_recharge_time;
    int paymentCount = 0;
    std::vector<PaymentInfo> paymentinfoList;

    bool operator==(const PaymentTimeRecord&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, PaymentTimeRecord& record) {
    visitor("first_recharge_time", record.first_recharge_time);
    visitor("last_recharge_time", record.last_recharge_time);
    visitor("paymentCount", record.paymentCount);
    visitor("paymentinfoList", record.paymentinfoList);
}

/// What an active monthly card adds.
struct MonthlyCardBonusValue {
    float afkBounsRate = 0.0f;
    int quickAfkCountPlus = 0;
    int powerLimitUp = 0;
    bool unLockSpeedFour = false;
    int dailyGemCount = 0;
    int dailyVideoTicketCount = 0;

    bool operator==(const MonthlyCardBonusValue&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, MonthlyCardBonusValue& record) {
    visitor("afkBounsRate", record.afkBounsRate);
    visitor("quickAfkCountPlus", record.quickAfkCountPlus);
    visitor("powerLimitUp", record.powerLimitUp);
    visitor("unLockSpeedFour", record.unLockSpeedFour);
    visitor("dailyGemCount", record.dailyGemCount);
    visitor("dailyVideoTicketCount", record.dailyVideoTicketCount);
}

struct MonthlyCard {
    MonthlyCardBonusValue _monthlyCardBonusValue;
    int daysFromcheckStartDay = 0;  // last active day

    bool operator==(const MonthlyCard&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, MonthlyCard& record) {
    visitor("_monthlyCardBonusValue", record._monthlyCardBonusValue);
    visitor("daysFromcheckStartDay", record.daysFromcheckStartDay);
}
