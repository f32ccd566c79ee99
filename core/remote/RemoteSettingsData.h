#pragma once

#include <string>
#include <vector>

#include "data/tables/GameLimitDefine.h"
#include "engine/base/OrderedMap.h"
#include "services/facade/ServiceAddresses.h"

// What the remote-settings service may change in a running version of the game. Missing members keep these
// defaults.

struct BattlePassSeason {
    int season = -1;
    std::string startTime = "1970-01-01-00";
    std::string endTime = "1971-01-01-00";
};
template <class Visitor>
void Describe(Visitor& visitor, BattlePassSeason& season) {
    visitor("season", season.season);
    visitor("startTime", season.startTime);
    visitor("endTime", season.endTime);
}

struct BattlePassRemoteSettingData {
    int currentSeason = 1;
    OrderedMap<int, BattlePassSeason> seasonDic;
};
template <class Visitor>
void Describe(Visitor& visitor, BattlePassRemoteSettingData& data) {
    visitor("currentSeason", data.currentSeason);
    visitor("seasonDic", data.seasonDic);
}

/// What an advertisement or a purchase is worth in a country.
struct Ads_CountryValues {
    std::string country;
    int vlow = 0;
    int low = 0;
    int normal = 0;
    int high = 0;
    int vhigh = 0;
};
template <class Visitor>
void Describe(Visitor& visitor, Ads_CountryValues& values) {
    visitor("country", values.country);
    visitor("vlow", values.vlow);
    visitor("low", values.low);
    visitor("normal", values.normal);
    visitor("high", values.high);
    visitor("vhigh", values.vhigh);
}

struct Ads_RemoteData {
    std::vector<Ads_CountryValues> Ads_RegionXEcpm;
    std::vector<Ads_CountryValues> Ads_PayXCost;
    std::vector<int> Ads_RewardNum;
    std::vector<int> Ads_PayNum;
    std::vector<int> Ads_Retention;
    std::vector<int> Ads_GameTime;
    std::vector<int> Ads_Level;
    std::vector<std::string> InsAdID;
    std::vector<std::string> RewardAdID;
    int insCache = 0;
};
template <class Visitor>
void Describe(Visitor& visitor, Ads_RemoteData& data) {
    visitor("Ads_RegionXEcpm", data.Ads_RegionXEcpm);
    visitor("Ads_PayXCost", data.Ads_PayXCost);
    visitor("Ads_RewardNum", data.Ads_RewardNum);
    visitor("Ads_PayNum", data.Ads_PayNum);
    visitor("Ads_Retention", data.Ads_Retention);
    visitor("Ads_GameTime", data.Ads_GameTime);
    visitor("Ads_Level", data.Ads_Level);
    visitor("InsAdID", data.InsAdID);
    visitor("RewardAdID", data.RewardAdID);
    visitor("insCache", data.insCache);
}

/// A published version of the game.
struct VersionConfig {
    std::string version;     // a decimal number: "1.5"
    std::string device;      // "Android", "IOS", "Window" or "Mac"
    bool forceJump = false;  // older versions must update
};
template <class Visitor>
void Describe(Visitor& visitor, VersionConfig& config) {
    visitor("version", config.version);
    visitor("device", config.device);
    visitor("forceJump", config.forceJump);
}

struct Remote_GlobalityDefine {
    std::string discordPath = ServiceAddresses::Game().chatServer;
    std::string chainPath = ServiceAddresses::Game().shareLink;
    bool keepLocalControl = false;      // keep the group that was drawn once
    float abControlPercentNew = -1.0f;  // share of group B; -1: everybody is in group A
    std::vector<std::string> chainLanguage;
    std::vector<VersionConfig> versionConfigs;
};
template <class Visitor>
void Describe(Visitor& visitor, Remote_GlobalityDefine& define) {
    visitor("discordPath", define.discordPath);
    visitor("chainPath", define.chainPath);
    visitor("keepLocalControl", define.keepLocalControl);
    visitor("abControlPercentNew", define.abControlPercentNew);
    visitor("chainLanguage", define.chainLanguage);
    visitor("versionConfigs", define.versionConfigs);
}

struct Remote_MonopolyDefine {
    std::string startTime = "1970-01-01-00";
    std::string endTime = "1971-01-01-00";
};
template <class Visitor>
void Describe(Visitor& visitor, Remote_MonopolyDefine& define) {
    visitor("startTime", define.startTime);
    visitor("endTime", define.endTime);
}

struct RemoteSettingsData {
    BattlePassRemoteSettingData battlePassData;
    Ads_RemoteData ads_remote_data;
    GameLimitDefine gameLimit;
    Remote_GlobalityDefine remote_Globality;
    Remote_MonopolyDefine monopoly;
};
template <class Visitor>
void Describe(Visitor& visitor, RemoteSettingsData& data) {
    visitor("battlePassData", data.battlePassData);
    visitor("ads_remote_data", data.ads_remote_data);
    visitor("gameLimit", data.gameLimit);
    visitor("remote_Globality", data.remote_Globality);
    visitor("monopoly", data.monopoly);
}
