#pragma once

#include <cstdint>
#include <string>

#include "engine/base/OrderedMap.h"

// Counters that only analytics reads.

struct LogEventTrapUseInfoData {
    int id = 0;  // trap row
    int eq = 1;

    bool operator==(const LogEventTrapUseInfoData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, LogEventTrapUseInfoData& record) {
    visitor("id", record.id);
    visitor("eq", record.eq);
}

struct LogEventRoleUseInfoData {
    int id = 0;  // hero row
    int eq = 0;

    bool operator==(const LogEventRoleUseInfoData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, LogEventRoleUseInfoData& record) {
    visitor("id", record.id);
    visitor("eq", record.eq);
}

struct Ads_LogEventData {
    int rewardCount = 0;
    double region_ecpm = 0.0;
    int payCount = 0;
    double pay_cost = 0.0;
    std::string first_open_date;

    bool operator==(const Ads_LogEventData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, Ads_LogEventData& record) {
    visitor("rewardCount", record.rewardCount);
    visitor("region_ecpm", record.region_ecpm);
    visitor("payCount", record.payCount);
    visitor("pay_cost", record.pay_cost);
    visitor("first_open_date", record.first_open_date);
}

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
};
template <class Visitor>
void Describe(Visitor& visitor, IAPLogEventData& record) {
    visitor("lastLevel", record.lastLevel);
    visitor("passlevel", record.passlevel);
    visitor("gameTime", record.gameTime);
    visitor("loginDay", record.loginDay);
    visitor("firstTime", record.firstTime);
    visitor("loginLogs", record.loginLogs);
    visitor("logGameTimes", record.logGameTimes);
    visitor("logGameLevels", record.logGameLevels);
    visitor("levelPlayCount", record.levelPlayCount);
    visitor("endlessPlayCount", record.endlessPlayCount);
    visitor("trapUseInfo", record.trapUseInfo);
    visitor("roleUseInfo", record.roleUseInfo);
    visitor("ads_LogEventData", record.ads_LogEventData);
    visitor("online_videoCount", record.online_videoCount);
}
