/*
 * Plain records of counters, without logic of their own. `IAPLogEventData` is the root: it holds
 * the advertising record by value and the trap and hero records in maps, so comparing two roots
 * compares everything below them. A new member takes part in `==` by itself, but has to be added
 * to `FIELDS` by hand, else whatever walks the fields passes it over.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// Counters that only analytics reads.

struct LogEventTrapUseInfoData {
    int id = 0;  // trap row
    // Starts at 1, while the hero's `eq` starts at 0.
    int eq = 1;

    bool operator==(const LogEventTrapUseInfoData&) const = default;

    FIELDS(LogEventTrapUseInfoData, id, eq);
};
struct LogEventRoleUseInfoData {
    int id = 0;  // hero row
    int eq = 0;

    bool operator==(const LogEventRoleUseInfoData&) const = default;

    FIELDS(LogEventRoleUseInfoData, id, eq);
};
struct Ads_LogEventData {
    int rewardCount = 0;
    double region_ecpm = 0.0;
    int payCount = 0;
    double pay_cost = 0.0;
    std::string first_open_date;

    // The two doubles are compared exactly: a sum of 0.1 + 0.2 doesn't equal 0.3.
    bool operator==(const Ads_LogEventData&) const = default;

    FIELDS(Ads_LogEventData, rewardCount, region_ecpm, payCount, pay_cost, first_open_date);
};
struct IAPLogEventData {
    int lastLevel = 0;
    int passlevel = 0;
    std::int64_t gameTime = 0;  // seconds of play
    std::int64_t loginDay = 0;
    std::int64_t firstTime = 0;
    OrderedMap<int, int> loginLogs;
    OrderedMap<int, int> logGameTimes;
    OrderedMap<int, int> logGameLevels;
    OrderedMap<int, int> levelPlayCount;
    OrderedMap<int, int> endlessPlayCount;
    OrderedMap<int, LogEventTrapUseInfoData> trapUseInfo;
    OrderedMap<int, LogEventRoleUseInfoData> roleUseInfo;
    Ads_LogEventData ads_LogEventData;
    int online_videoCount = 0;

    bool operator==(const IAPLogEventData&) const = default;

    FIELDS(IAPLogEventData, lastLevel, passlevel, gameTime, loginDay, firstTime, loginLogs, logGameTimes,
           logGameLevels, levelPlayCount, endlessPlayCount, trapUseInfo, roleUseInfo, ads_LogEventData,
           online_videoCount);
};
