#pragma once

#include <vector>

#include "engine/base/OrderedMap.h"

// What the save keeps of the board event.

struct MonopolyPlayerData {
    int cellIdx = 0;
    int diceCount = 1;
    int controlDiceCount = 0;
    int score = 0;
    OrderedMap<int, bool> needScore_isGet;
    OrderedMap<int, int> cellId_randomIdx;
    int stepGroup = 0;

    bool operator==(const MonopolyPlayerData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, MonopolyPlayerData& record) {
    visitor("cellIdx", record.cellIdx);
    visitor("diceCount", record.diceCount);
    visitor("controlDiceCount", record.controlDiceCount);
    visitor("score", record.score);
    visitor("needScore_isGet", record.needScore_isGet);
    visitor("cellId_randomIdx", record.cellId_randomIdx);
    visitor("stepGroup", record.stepGroup);
}

struct MonopolyData {
    MonopolyPlayerData monopolyPlayerData;
    std::vector<int> yieldGetMissions;
    std::vector<int> hasGotMissions;
    std::vector<int> notAccomplishedMissions;
    std::vector<int> hasGotStepIds;
    OrderedMap<int, int> paymentId_payTimes;
    bool isSendMail = false;
    int roleClipNum = 0;
    int shopVideoCount = 0;
    bool isGuideOver = false;
    int diceBuyCount = 0;
    int totalDays = -1;
    bool MonopolyDetail_isRead = false;
    bool MonopolyShop_VideoViewed = false;

    bool operator==(const MonopolyData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, MonopolyData& record) {
    visitor("monopolyPlayerData", record.monopolyPlayerData);
    visitor("yieldGetMissions", record.yieldGetMissions);
    visitor("hasGotMissions", record.hasGotMissions);
    visitor("notAccomplishedMissions", record.notAccomplishedMissions);
    visitor("hasGotStepIds", record.hasGotStepIds);
    visitor("paymentId_payTimes", record.paymentId_payTimes);
    visitor("isSendMail", record.isSendMail);
    visitor("roleClipNum", record.roleClipNum);
    visitor("shopVideoCount", record.shopVideoCount);
    visitor("isGuideOver", record.isGuideOver);
    visitor("diceBuyCount", record.diceBuyCount);
    visitor("totalDays", record.totalDays);
    visitor("MonopolyDetail_isRead", record.MonopolyDetail_isRead);
    visitor("MonopolyShop_VideoViewed", record.MonopolyShop_VideoViewed);
}
