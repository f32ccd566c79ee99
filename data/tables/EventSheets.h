#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A level of the battle pass, with a free and a paid track.
struct BattlePass {
    int id = 0;
    int exp = 0;
    int gold = 0;  // for kind 0
    int diamond = 0;
    int power = 0;
    int rewardType = 0;           // 0, or the `ShowRewardType` of one reward
    std::vector<int> rewardArgs;  // {key, amount}; the season names traps and frames
    int description = 0;
    int payGold = 0;  // the paid track, alike
    int payDiamond = 0;
    int payPower = 0;
    int payRewardType = 0;
    std::vector<int> payRewardArgs;
    int payRewardDescription = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, BattlePass& row) {
    visitor("id", row.id);
    visitor("exp", row.exp);
    visitor("gold", row.gold);
    visitor("diamond", row.diamond);
    visitor("power", row.power);
    visitor("rewardType", row.rewardType);
    visitor("rewardArgs", row.rewardArgs);
    visitor("description", row.description);
    visitor("payGold", row.payGold);
    visitor("payDiamond", row.payDiamond);
    visitor("payPower", row.payPower);
    visitor("payRewardType", row.payRewardType);
    visitor("payRewardArgs", row.payRewardArgs);
    visitor("payRewardDescription", row.payRewardDescription);
}

/// A season of the battle pass.
struct BattlePassSeason {
    int id = 0;
    std::string name;         // for the log
    std::string normalPayId;  // `ShopSheet` id
    std::string highPayId;    // `ShopSheet` id
    int trapRewardId = 0;     // `TrapSheet` id
    int frameRewardId = 0;    // `HeadFrame` id
    int roleunlock = 0;
    int roleReplaceLevel = 0;
    std::string title, title_en, title_ja;
};

template <class Visitor>
void Describe(Visitor& visitor, BattlePassSeason& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("normalPayId", row.normalPayId);
    visitor("highPayId", row.highPayId);
    visitor("trapRewardId", row.trapRewardId);
    visitor("frameRewardId", row.frameRewardId);
    visitor("roleunlock", row.roleunlock);
    visitor("roleReplaceLevel", row.roleReplaceLevel);
    visitor("title", row.title);
    visitor("title_en", row.title_en);
    visitor("title_ja", row.title_ja);
}

/// A task of the newcomers' seven days.
struct NoobSevenDayMissions {
    int id = 0;
    std::string name, name_en, name_ja;
    int missionType = 0;  // bit number of the mission type
    int blongDay = 0;     // 1 to 7
    int needValue = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
};

template <class Visitor>
void Describe(Visitor& visitor, NoobSevenDayMissions& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("missionType", row.missionType);
    visitor("blongDay", row.blongDay);
    visitor("needValue", row.needValue);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
}

/// A chest for the points of the seven days.
struct NoobSevenDayStepRewards {
    int id = 0;
    int vitalityNeed = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int showType = 0;  // look of the chest
};

template <class Visitor>
void Describe(Visitor& visitor, NoobSevenDayStepRewards& row) {
    visitor("id", row.id);
    visitor("vitalityNeed", row.vitalityNeed);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
    visitor("showType", row.showType);
}

/// What the cells of the board give.
struct MonopolyCellReward {
    int id = 0;
    int group = 0;
    std::vector<int> cellid;      // where it is given
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
};

template <class Visitor>
void Describe(Visitor& visitor, MonopolyCellReward& row) {
    visitor("id", row.id);
    visitor("group", row.group);
    visitor("cellid", row.cellid);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
}

/// A mission of the board event.
struct MonopolyEventMission {
    int id = 0;
    std::string name, name_en, name_ja;
    int progressMax = 0;
    int rewardNum = 0;  // dice
    std::string getWay;
};

template <class Visitor>
void Describe(Visitor& visitor, MonopolyEventMission& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("progressMax", row.progressMax);
    visitor("rewardNum", row.rewardNum);
    visitor("getWay", row.getWay);
}

/// An item of the board event's shop.
struct MonopolyShop {
    int id = 0;
    std::string name;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int roleClip = 0;
    std::string paymentId;
    float costCount = 0.0f;
    std::string logevent;
    int canPurchaseTimes = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, MonopolyShop& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
    visitor("roleClip", row.roleClip);
    visitor("paymentId", row.paymentId);
    visitor("costCount", row.costCount);
    visitor("logevent", row.logevent);
    visitor("canPurchaseTimes", row.canPurchaseTimes);
}

/// A letter with a video; the row at position n comes after n such letters.
struct MailSheet {
    int id = 0;
    std::string desc, desc_en, desc_ja;
    int startTime = 0;  // minutes after the letter before
    int duration = 0;   // minutes
    int gem = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, MailSheet& row) {
    visitor("id", row.id);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("startTime", row.startTime);
    visitor("duration", row.duration);
    visitor("gem", row.gem);
}

/// A mission of the lottery. Nothing reads it yet.
struct SupriseLotteryEventMission {
    int id = 0;
    std::string name, name_en, name_ja;
    int progressMax = 0;
    int lotteryTickeNum = 0;
    int exchangeTicketNum = 0;
    std::string getWay;
};

template <class Visitor>
void Describe(Visitor& visitor, SupriseLotteryEventMission& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("progressMax", row.progressMax);
    visitor("lotteryTickeNum", row.lotteryTickeNum);
    visitor("exchangeTicketNum", row.exchangeTicketNum);
    visitor("getWay", row.getWay);
}

/// A prize of the lottery. Nothing reads it yet.
struct SupriseLotteryEventUnlockReward {
    int id = 0;
    int groupIdx = 0;
    std::vector<int> rdTypeList;
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    std::vector<int> proportion;
};

template <class Visitor>
void Describe(Visitor& visitor, SupriseLotteryEventUnlockReward& row) {
    visitor("id", row.id);
    visitor("groupIdx", row.groupIdx);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
    visitor("proportion", row.proportion);
}

/// What lottery tickets buy. Nothing reads it yet.
struct SupriseLotteryExchangeRewards {
    int id = 0;
    int exchangeCost = 0;
    std::vector<int> rdTypeList;
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int exchangeMaxCount = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, SupriseLotteryExchangeRewards& row) {
    visitor("id", row.id);
    visitor("exchangeCost", row.exchangeCost);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
    visitor("exchangeMaxCount", row.exchangeMaxCount);
}

/// Where lottery tickets are bought. Nothing reads it yet.
struct SupriseLotteryShop {
    int id = 0;
    std::string name;
    std::vector<int> rdTypeList;
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    std::string paymentId;
    float costCount = 0.0f;
    int canPurchaseTimes = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, SupriseLotteryShop& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
    visitor("paymentId", row.paymentId);
    visitor("costCount", row.costCount);
    visitor("canPurchaseTimes", row.canPurchaseTimes);
}

REGISTER_SHEET(BattlePass);
REGISTER_SHEET(BattlePassSeason);
REGISTER_SHEET(NoobSevenDayMissions);
REGISTER_SHEET(NoobSevenDayStepRewards);
REGISTER_SHEET(MonopolyCellReward);
REGISTER_SHEET(MonopolyEventMission);
REGISTER_SHEET(MonopolyShop);
REGISTER_SHEET(MailSheet);
REGISTER_SHEET(SupriseLotteryEventMission);
REGISTER_SHEET(SupriseLotteryEventUnlockReward);
REGISTER_SHEET(SupriseLotteryExchangeRewards);
REGISTER_SHEET(SupriseLotteryShop);
