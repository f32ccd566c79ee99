#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A pack of several things.
struct PackSheet {
    int id = 0;
    std::string Name;
    std::string UItype;      // look of its popup
    std::string shopUIType;  // look in the shop
    std::string Name_en;
    std::string Name_ja;
    std::string Desc;
    std::string paymentID;
    std::string logevent;
    int type = 0;
    int priority = 0;
    int TimeLimit = 0;  // hours; below 0: without a limit
    int NumberOfPurchases = 0;
    int factor = 0;        // its meaning is up to the pack
    int valueDisplay = 0;  // the pack's worth, as shown to the player
    int PurchaseConsumption = 0;
    float PurchaseConsumptionQuantity = 0.0f;  // price
    int Gold = 0;
    int Diamond = 0;
    float arg1 = 0.0f;  // what arg1 and arg2 mean is up to the pack
    std::string arg1desc;
    std::vector<int> arg2;
    std::string arg2desc;
    float arg3 = 0.0f;
    std::string arg3desc;
    float arg4 = 0.0f;
    std::string arg4desc;

    FIELDS(PackSheet, id, Name, UItype, shopUIType, Name_en, Name_ja, Desc, paymentID, logevent, type,
           priority, TimeLimit, NumberOfPurchases, factor, valueDisplay, PurchaseConsumption,
           PurchaseConsumptionQuantity, Gold, Diamond, arg1, arg1desc, arg2, arg2desc, arg3, arg3desc, arg4,
           arg4desc);
};

/// Which packs are offered after a battle.
struct PushPack {
    int id = 0;
    std::string desc;
    std::vector<int> arg;            // its meaning is up to the offer
    std::vector<int> pack;           // `PackSheet` ids, tried in any order
    std::vector<int> alternatePack;  // for each pack the one that can take its place, 0 for none

    FIELDS(PushPack, id, desc, arg, pack, alternatePack);
};

/// A pack that is bought once and handed out over three days. The rows come in groups of four; the fourth row
/// sells the other three together.
struct SignInPack {
    int id = 0;
    std::string Name, Name_en, Name_ja;
    std::string Desc;
    std::string paymentID;
    int type = 0;
    int priority = 0;
    int TimeLimit = 0;
    int NumberOfPurchases = 0;
    int valueDisplay = 0;
    int PurchaseConsumption = 0;
    float PurchaseConsumptionQuantity = 0.0f;
    int day1 = 0;
    std::vector<int> rdTypeList1;  // kinds, keys and amounts of each day
    std::vector<int> rdKeyList1;
    std::vector<int> rdValueKey1;
    int day2 = 0;
    std::vector<int> rdTypeList2;
    std::vector<int> rdKeyList2;
    std::vector<int> rdValueKey2;
    int day3 = 0;
    std::vector<int> rdTypeList3;
    std::vector<int> rdKeyList3;
    std::vector<int> rdValueKey3;

    FIELDS(SignInPack, id, Name, Name_en, Name_ja, Desc, paymentID, type, priority, TimeLimit,
           NumberOfPurchases, valueDisplay, PurchaseConsumption, PurchaseConsumptionQuantity, day1,
           rdTypeList1, rdKeyList1, rdValueKey1, day2, rdTypeList2, rdKeyList2, rdValueKey2, day3,
           rdTypeList3, rdKeyList3, rdValueKey3);
};

namespace TabulonGenerated {

/// A monthly card.
struct MonthlyCard {
    int id = 0;
    int buyTimeGemCount = 0;          // given at the purchase
    int buyTimeVideoTicketCount = 0;  // given at the purchase
    float afkBounsRate = 0.0f;        // share added to what comes in while the player is away
    int quickAfkCountPlus = 0;        // per day
    int powerLimitUp = 0;             // added to the limit of stamina
    int unLockSpeedFour = 0;          // above 0: battles may run four times as fast
    int dailyGemCount = 0;
    int dailyVideoTicketCount = 0;
    std::string paymentId;
    float costCount = 0.0f;
    int effectCount = 0;  // how many of the texts are shown
    std::string effect1Desc, effect1Desc_en, effect1Desc_ja;
    std::string effect2Desc, effect2Desc_en, effect2Desc_ja;
    std::string effect3Desc, effect3Desc_en, effect3Desc_ja;
    std::string effect4Desc, effect4Desc_en, effect4Desc_ja;

    FIELDS(MonthlyCard, id, buyTimeGemCount, buyTimeVideoTicketCount, afkBounsRate, quickAfkCountPlus,
           powerLimitUp, unLockSpeedFour, dailyGemCount, dailyVideoTicketCount, paymentId, costCount,
           effectCount, effect1Desc, effect1Desc_en, effect1Desc_ja, effect2Desc, effect2Desc_en,
           effect2Desc_ja, effect3Desc, effect3Desc_en, effect3Desc_ja, effect4Desc, effect4Desc_en,
           effect4Desc_ja);
};

}  // namespace TabulonGenerated

/// What the player gets for the purchases of a period.
struct TotalRecharge {
    int id = 0;
    int day = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;

    FIELDS(TotalRecharge, id, day, rdTypeList, rdValueKey, rdValueList);
};

/// A step of the growth fund.
struct GrowthFund {
    int id = 0;
    int page = 0;        // from 1
    int user_level = 0;  // account level
    int reward01_gold = 0;
    int reward01_gem = 0;
    std::string des01;
    int reward02_gold = 0;
    int reward02_gem = 0;
    std::string des02;
    int reward03_gold = 0;
    int reward03_gem = 0;
    std::string des03;

    FIELDS(GrowthFund, id, page, user_level, reward01_gold, reward01_gem, des01, reward02_gold, reward02_gem,
           des02, reward03_gold, reward03_gem, des03);
};

REGISTER_SHEET(PackSheet);
REGISTER_SHEET(PushPack);
REGISTER_SHEET(SignInPack);
REGISTER_SHEET(TabulonGenerated::MonthlyCard);
REGISTER_SHEET(TotalRecharge);
REGISTER_SHEET(GrowthFund);
