#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A level of the battle pass, with a free and a paid track.
struct BattlePass {
    int id = 0;
    int exp = 0;
    int gold = 0;  // used when rewardType is 0
    int diamond = 0;
    int power = 0;
    int rewardType = 0;           // 0, or the `ShowRewardType` of one reward
    std::vector<int> rewardArgs;  // {key, amount}; keys of traps and frames come from the season's row
    int description = 0;
    int payGold = 0;  // the same for the paid track
    int payDiamond = 0;
    int payPower = 0;
    int payRewardType = 0;
    std::vector<int> payRewardArgs;
    int payRewardDescription = 0;

    FIELDS(BattlePass, id, exp, gold, diamond, power, rewardType, rewardArgs, description, payGold,
           payDiamond, payPower, payRewardType, payRewardArgs, payRewardDescription);
};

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

    FIELDS(BattlePassSeason, id, name, normalPayId, highPayId, trapRewardId, frameRewardId, roleunlock,
           roleReplaceLevel, title, title_en, title_ja);
};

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

    FIELDS(NoobSevenDayMissions, id, name, name_en, name_ja, missionType, blongDay, needValue, rdTypeList,
           rdValueKey, rdValueList);
};

/// A chest for the points collected in the newcomers' seven days.
struct NoobSevenDayStepRewards {
    int id = 0;
    int vitalityNeed = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int showType = 0;  // 0: looks like a chest, 1: like its first reward

    FIELDS(NoobSevenDayStepRewards, id, vitalityNeed, rdTypeList, rdValueKey, rdValueList, showType);
};

/// What the cells of the board give.
struct MonopolyCellReward {
    int id = 0;
    int group = 0;
    std::vector<int> cellid;      // the cells that give it
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;

    FIELDS(MonopolyCellReward, id, group, cellid, rdTypeList, rdValueKey, rdValueList);
};

/// A mission of the board event.
struct MonopolyEventMission {
    int id = 0;
    std::string name, name_en, name_ja;
    int progressMax = 0;
    int rewardNum = 0;  // dice
    std::string getWay;

    FIELDS(MonopolyEventMission, id, name, name_en, name_ja, progressMax, rewardNum, getWay);
};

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

    FIELDS(MonopolyShop, id, name, rdTypeList, rdValueKey, rdValueList, roleClip, paymentId, costCount,
           logevent, canPurchaseTimes);
};

/// A letter with a video. The row at position n is sent after n such letters.
struct MailSheet {
    int id = 0;
    std::string desc, desc_en, desc_ja;
    int startTime = 0;  // minutes after the letter before
    int duration = 0;   // minutes
    int gem = 0;

    FIELDS(MailSheet, id, desc, desc_en, desc_ja, startTime, duration, gem);
};

/// A mission of the lottery. Nothing reads it yet.
struct SupriseLotteryEventMission {
    int id = 0;
    std::string name, name_en, name_ja;
    int progressMax = 0;
    int lotteryTickeNum = 0;
    int exchangeTicketNum = 0;
    std::string getWay;

    FIELDS(SupriseLotteryEventMission, id, name, name_en, name_ja, progressMax, lotteryTickeNum,
           exchangeTicketNum, getWay);
};

/// A prize of the lottery. Nothing reads it yet.
struct SupriseLotteryEventUnlockReward {
    int id = 0;
    int groupIdx = 0;
    std::vector<int> rdTypeList;
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    std::vector<int> proportion;

    FIELDS(SupriseLotteryEventUnlockReward, id, groupIdx, rdTypeList, rdValueKey, rdValueList, proportion);
};

/// What lottery tickets buy. Nothing reads it yet.
struct SupriseLotteryExchangeRewards {
    int id = 0;
    int exchangeCost = 0;
    std::vector<int> rdTypeList;
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int exchangeMaxCount = 0;

    FIELDS(SupriseLotteryExchangeRewards, id, exchangeCost, rdTypeList, rdValueKey, rdValueList,
           exchangeMaxCount);
};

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

    FIELDS(SupriseLotteryShop, id, name, rdTypeList, rdValueKey, rdValueList, paymentId, costCount,
           canPurchaseTimes);
};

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
