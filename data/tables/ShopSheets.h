#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// An item, a chest or a piggy bank of the shop.
struct ShopSheet {
    int id = 0;
    std::string Name;
    std::string itemPath;  // skin of the chest
    std::string Name_en;
    std::string Name_ja;
    std::string Desc, Desc_en, Desc_ja;
    std::string paymentID;
    std::string logevent;
    int type = 0;
    std::vector<int> ExtraRewardGrade;  // the first is the background, 1 to 4
    int num = 0;                        // how many
    int TimeLimit = 0;
    int NumberOfPurchases = 0;
    int UnlockLevel = 0;
    int BonusTimes = 0;                         // the first purchase gives so many times more
    int PurchaseConsumption1 = 0;               // 1 gems, 2 gold
    float PurchaseConsumptionQuantity1 = 0.0f;  // price
    int Gold = 0;
    int Diamond = 0;
    float arg1 = 0.0f;  // chests: `RewardSheet` ids; piggy banks: middle mark and capacity
    std::string arg1desc;
    float arg2 = 0.0f;
    std::string arg2desc;
    float arg3 = 0.0f;
    std::string arg3desc;
    float arg4 = 0.0f;
    std::string arg4desc;
};

template <class Visitor>
void Describe(Visitor& visitor, ShopSheet& row) {
    visitor("id", row.id);
    visitor("Name", row.Name);
    visitor("itemPath", row.itemPath);
    visitor("Name_en", row.Name_en);
    visitor("Name_ja", row.Name_ja);
    visitor("Desc", row.Desc);
    visitor("Desc_en", row.Desc_en);
    visitor("Desc_ja", row.Desc_ja);
    visitor("paymentID", row.paymentID);
    visitor("logevent", row.logevent);
    visitor("type", row.type);
    visitor("ExtraRewardGrade", row.ExtraRewardGrade);
    visitor("num", row.num);
    visitor("TimeLimit", row.TimeLimit);
    visitor("NumberOfPurchases", row.NumberOfPurchases);
    visitor("UnlockLevel", row.UnlockLevel);
    visitor("BonusTimes", row.BonusTimes);
    visitor("PurchaseConsumption1", row.PurchaseConsumption1);
    visitor("PurchaseConsumptionQuantity1", row.PurchaseConsumptionQuantity1);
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

/// An offer that is there for a time, or comes again.
struct TimeShop {
    int id = 0;
    std::string name;
    std::string dec;
    std::string paymentID;
    std::string logevent;
    int limit = 0;
    int type = 0;                 // 0 flash sale, else comes again
    int count = 0;                // how often
    int costType = 0;             // 0 free by video, 1 gems, 2 gold, 3 store
    float costCount = 0.0f;       // price
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
};

template <class Visitor>
void Describe(Visitor& visitor, TimeShop& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("dec", row.dec);
    visitor("paymentID", row.paymentID);
    visitor("logevent", row.logevent);
    visitor("limit", row.limit);
    visitor("type", row.type);
    visitor("count", row.count);
    visitor("costType", row.costType);
    visitor("costCount", row.costCount);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
}

/// Chest keys and the like.
struct Consumables {
    int id = 0;
    std::string name, name_en, name_ja;
    int quality = 0;
    std::string desc, desc_en;
};

template <class Visitor>
void Describe(Visitor& visitor, Consumables& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("quality", row.quality);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
}

/// Prices of another shop. Nothing reads it yet.
struct WeChatBuy {
    int id = 0;
    std::string name;
    std::string desc;
    float dollar = 0.0f;
    std::string costid;
    int cost = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, WeChatBuy& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("desc", row.desc);
    visitor("dollar", row.dollar);
    visitor("costid", row.costid);
    visitor("cost", row.cost);
}

REGISTER_SHEET(ShopSheet);
REGISTER_SHEET(TimeShop);
REGISTER_SHEET(Consumables);
REGISTER_SHEET(WeChatBuy);
