/*
 * The saved state of the board event, as plain data. `MonopolyData` holds `MonopolyPlayerData` by
 * value, so copying or comparing the outer record takes the inner one along.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// What the save keeps of the board event.

struct MonopolyPlayerData {
    int cellIdx = 0;
    // A fresh record starts with one die, not with none.
    int diceCount = 1;
    int controlDiceCount = 0;
    std::int64_t diceTime = 0;  // when dice were last received, in milliseconds of the game's clock
    int score = 0;
    OrderedMap<int, bool> needScore_isGet;
    OrderedMap<int, int> cellId_randomIdx;
    int stepGroup = 0;

    bool operator==(const MonopolyPlayerData&) const = default;

    FIELDS(MonopolyPlayerData, cellIdx, diceCount, controlDiceCount, diceTime, score, needScore_isGet,
           cellId_randomIdx, stepGroup);
};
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
    // Starts at -1, below any real number of days, so an untouched record differs from one that
    // says 0.
    int totalDays = -1;
    bool MonopolyDetail_isRead = false;
    bool MonopolyShop_VideoViewed = false;

    // The lists of ids are compared in order: {1, 2} and {2, 1} make two records unequal, though
    // the same missions are in both.
    bool operator==(const MonopolyData&) const = default;

    FIELDS(MonopolyData, monopolyPlayerData, yieldGetMissions, hasGotMissions, notAccomplishedMissions,
           hasGotStepIds, paymentId_payTimes, isSendMail, roleClipNum, shopVideoCount, isGuideOver,
           diceBuyCount, totalDays, MonopolyDetail_isRead, MonopolyShop_VideoViewed);
};
