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
    std::vector<int> ExtraRewardGrade;  // the first is the number of the background, 1 to 4
    int num = 0;                        // how many the player gets
    int TimeLimit = 0;
    int NumberOfPurchases = 0;
    int UnlockLevel = 0;
    int BonusTimes = 0;                         // the first purchase adds `num` this many times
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

    FIELDS(ShopSheet, id, Name, itemPath, Name_en, Name_ja, Desc, Desc_en, Desc_ja, paymentID, logevent, type,
           ExtraRewardGrade, num, TimeLimit, NumberOfPurchases, UnlockLevel, BonusTimes, PurchaseConsumption1,
           PurchaseConsumptionQuantity1, Gold, Diamond, arg1, arg1desc, arg2, arg2desc, arg3, arg3desc, arg4,
           arg4desc);
};

/// An offer that is there for a limited time, or comes back regularly.
struct TimeShop {
    int id = 0;
    std::string name;
    std::string dec;
    std::string paymentID;
    std::string logevent;
    int limit = 0;
    int type = 0;                 // for gifts: 0 daily, 1 weekly, else monthly
    int count = 0;                // how often it can be taken
    int costType = 0;             // 0 free for a video, 1 gems, 2 gold, 3 store
    float costCount = 0.0f;       // price
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;

    FIELDS(TimeShop, id, name, dec, paymentID, logevent, limit, type, count, costType, costCount, rdTypeList,
           rdValueKey, rdValueList);
};

/// Chest keys and the like.
struct Consumables {
    int id = 0;
    std::string name, name_en, name_ja;
    int quality = 0;
    std::string desc, desc_en;

    FIELDS(Consumables, id, name, name_en, name_ja, quality, desc, desc_en);
};

/// Prices of another shop. Nothing reads it yet.
struct WeChatBuy {
    int id = 0;
    std::string name;
    std::string desc;
    float dollar = 0.0f;
    std::string costid;
    int cost = 0;

    FIELDS(WeChatBuy, id, name, desc, dollar, costid, cost);
};

REGISTER_SHEET(ShopSheet);
REGISTER_SHEET(TimeShop);
REGISTER_SHEET(Consumables);
REGISTER_SHEET(WeChatBuy);
