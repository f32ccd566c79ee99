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
    int TimeLimit = 0;  // hours; below 0 for ever
    int NumberOfPurchases = 0;
    int factor = 0;        // told by the pack
    int valueDisplay = 0;  // what it is worth, as shown
    int PurchaseConsumption = 0;
    float PurchaseConsumptionQuantity = 0.0f;  // price
    int Gold = 0;
    int Diamond = 0;
    float arg1 = 0.0f;  // arg1 and arg2: told by the pack
    std::string arg1desc;
    std::vector<int> arg2;
    std::string arg2desc;
    float arg3 = 0.0f;
    std::string arg3desc;
    float arg4 = 0.0f;
    std::string arg4desc;
};

template <class Visitor>
void Describe(Visitor& visitor, PackSheet& row) {
    visitor("id", row.id);
    visitor("Name", row.Name);
    visitor("UItype", row.UItype);
    visitor("shopUIType", row.shopUIType);
    visitor("Name_en", row.Name_en);
    visitor("Name_ja", row.Name_ja);
    visitor("Desc", row.Desc);
    visitor("paymentID", row.paymentID);
    visitor("logevent", row.logevent);
    visitor("type", row.type);
    visitor("priority", row.priority);
    visitor("TimeLimit", row.TimeLimit);
    visitor("NumberOfPurchases", row.NumberOfPurchases);
    visitor("factor", row.factor);
    visitor("valueDisplay", row.valueDisplay);
    visitor("PurchaseConsumption", row.PurchaseConsumption);
    visitor("PurchaseConsumptionQuantity", row.PurchaseConsumptionQuantity);
    visitor("Gold", row.Gold);
    visitor("Diamond", row.Diamond);
    visitor("arg1", row.arg1);
    visitor("arg1desc", row.arg1desc);
    visitor("arg2", row.arg2);
    visitor("arg2desc", row.arg2desc);
    visitor("arg3", row.arg3);
    visitor("arg3desc", row.arg3desc);
    visitor("arg4", row.arg4);
    visitor("arg4desc", row.arg4desc);
}

/// Which packs are offered after a battle.
struct PushPack {
    int id = 0;
    std::string desc;
    std::vector<int> arg;            // told by the offer
    std::vector<int> pack;           // `PackSheet` ids, tried in any order
    std::vector<int> alternatePack;  // instead of each of them, 0 for none
};

template <class Visitor>
void Describe(Visitor& visitor, PushPack& row) {
    visitor("id", row.id);
    visitor("desc", row.desc);
    visitor("arg", row.arg);
    visitor("pack", row.pack);
    visitor("alternatePack", row.alternatePack);
}

/// A pack that is bought once and handed out over three days. Rows come in fours: the fourth buys all.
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
};

template <class Visitor>
void Describe(Visitor& visitor, SignInPack& row) {
    visitor("id", row.id);
    visitor("Name", row.Name);
    visitor("Name_en", row.Name_en);
    visitor("Name_ja", row.Name_ja);
    visitor("Desc", row.Desc);
    visitor("paymentID", row.paymentID);
    visitor("type", row.type);
    visitor("priority", row.priority);
    visitor("TimeLimit", row.TimeLimit);
    visitor("NumberOfPurchases", row.NumberOfPurchases);
    visitor("valueDisplay", row.valueDisplay);
    visitor("PurchaseConsumption", row.PurchaseConsumption);
    visitor("PurchaseConsumptionQuantity", row.PurchaseConsumptionQuantity);
    visitor("day1", row.day1);
    visitor("rdTypeList1", row.rdTypeList1);
    visitor("rdKeyList1", row.rdKeyList1);
    visitor("rdValueKey1", row.rdValueKey1);
    visitor("day2", row.day2);
    visitor("rdTypeList2", row.rdTypeList2);
    visitor("rdKeyList2", row.rdKeyList2);
    visitor("rdValueKey2", row.rdValueKey2);
    visitor("day3", row.day3);
    visitor("rdTypeList3", row.rdTypeList3);
    visitor("rdKeyList3", row.rdKeyList3);
    visitor("rdValueKey3", row.rdValueKey3);
}

namespace TabulonGenerated {

/// A monthly card.
struct MonthlyCard {
    int id = 0;
    int buyTimeGemCount = 0;          // at once
    int buyTimeVideoTicketCount = 0;  // at once
    float afkBounsRate = 0.0f;        // share
    int quickAfkCountPlus = 0;        // a day
    int powerLimitUp = 0;             // stamina
    int unLockSpeedFour = 0;          // above 0: battles may run four times as fast
    int dailyGemCount = 0;
    int dailyVideoTicketCount = 0;
    std::string paymentId;
    float costCount = 0.0f;
    int effectCount = 0;  // how many texts are shown
    std::string effect1Desc, effect1Desc_en, effect1Desc_ja;
    std::string effect2Desc, effect2Desc_en, effect2Desc_ja;
    std::string effect3Desc, effect3Desc_en, effect3Desc_ja;
    std::string effect4Desc, effect4Desc_en, effect4Desc_ja;
};

template <class Visitor>
void Describe(Visitor& visitor, MonthlyCard& row) {
    visitor("id", row.id);
    visitor("buyTimeGemCount", row.buyTimeGemCount);
    visitor("buyTimeVideoTicketCount", row.buyTimeVideoTicketCount);
    visitor("afkBounsRate", row.afkBounsRate);
    visitor("quickAfkCountPlus", row.quickAfkCountPlus);
    visitor("powerLimitUp", row.powerLimitUp);
    visitor("unLockSpeedFour", row.unLockSpeedFour);
    visitor("dailyGemCount", row.dailyGemCount);
    visitor("dailyVideoTicketCount", row.dailyVideoTicketCount);
    visitor("paymentId", row.paymentId);
    visitor("costCount", row.costCount);
    visitor("effectCount", row.effectCount);
    visitor("effect1Desc", row.effect1Desc);
    visitor("effect1Desc_en", row.effect1Desc_en);
    visitor("effect1Desc_ja", row.effect1Desc_ja);
    visitor("effect2Desc", row.effect2Desc);
    visitor("effect2Desc_en", row.effect2Desc_en);
    visitor("effect2Desc_ja", row.effect2Desc_ja);
    visitor("effect3Desc", row.effect3Desc);
    visitor("effect3Desc_en", row.effect3Desc_en);
    visitor("effect3Desc_ja", row.effect3Desc_ja);
    visitor("effect4Desc", row.effect4Desc);
    visitor("effect4Desc_en", row.effect4Desc_en);
    visitor("effect4Desc_ja", row.effect4Desc_ja);
}

}  // namespace TabulonGenerated

/// What is given for the purchases of a period.
struct TotalRecharge {
    int id = 0;
    int day = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
};

template <class Visitor>
void Describe(Visitor& visitor, TotalRecharge& row) {
    visitor("id", row.id);
    visitor("day", row.day);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
}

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
};

template <class Visitor>
void Describe(Visitor& visitor, GrowthFund& row) {
    visitor("id", row.id);
    visitor("page", row.page);
    visitor("user_level", row.user_level);
    visitor("reward01_gold", row.reward01_gold);
    visitor("reward01_gem", row.reward01_gem);
    visitor("des01", row.des01);
    visitor("reward02_gold", row.reward02_gold);
    visitor("reward02_gem", row.reward02_gem);
    visitor("des02", row.des02);
    visitor("reward03_gold", row.reward03_gold);
    visitor("reward03_gem", row.reward03_gem);
    visitor("des03", row.des03);
}

REGISTER_SHEET(PackSheet);
REGISTER_SHEET(PushPack);
REGISTER_SHEET(SignInPack);
REGISTER_SHEET(TabulonGenerated::MonthlyCard);
REGISTER_SHEET(TotalRecharge);
REGISTER_SHEET(GrowthFund);
