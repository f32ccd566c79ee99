#pragma once

#include <string>
#include <vector>

#include "core/remote/ServiceAddresses.h"
#include "data/tables/GameLimitDefine.h"
#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// What the remote settings may change in a running version of the game. Missing members keep these defaults.

struct BattlePassSeasonTime {
    int season = -1;
    std::string startTime = "1970-01-01-00";
    std::string endTime = "1971-01-01-00";
    int row = 0;  // the row in `BattlePassSeason`, when it isn't the season's number

    FIELDS(BattlePassSeasonTime, season, startTime, endTime, row);
};
struct BattlePassRemoteSettingData {
    int currentSeason = 1;
    OrderedMap<int, BattlePassSeasonTime> seasonDic;

    FIELDS(BattlePassRemoteSettingData, currentSeason, seasonDic);
};
/// How much an advertisement or a purchase is worth in a country.
struct Ads_CountryValues {
    std::string country;
    int vlow = 0;
    int low = 0;
    int normal = 0;
    int high = 0;
    int vhigh = 0;

    FIELDS(Ads_CountryValues, country, vlow, low, normal, high, vhigh);
};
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

    FIELDS(Ads_RemoteData, Ads_RegionXEcpm, Ads_PayXCost, Ads_RewardNum, Ads_PayNum, Ads_Retention,
           Ads_GameTime, Ads_Level, InsAdID, RewardAdID, insCache);
};
/// A published version of the game.
struct VersionConfig {
    std::string version;     // a decimal number: "1.5"
    std::string device;      // "Android", "IOS", "Window" or "Mac"
    bool forceJump = false;  // players with an older version must update

    FIELDS(VersionConfig, version, device, forceJump);
};
struct Remote_GlobalityDefine {
    std::string discordPath = ServiceAddresses::Game().chatServer;
    std::string chainPath = ServiceAddresses::Game().shareLink;
    bool keepLocalControl = false;      // keep the group that was drawn first
    float abControlPercentNew = -1.0f;  // share of group B; -1: everybody is in group A
    std::vector<std::string> chainLanguage;
    std::vector<VersionConfig> versionConfigs;

    FIELDS(Remote_GlobalityDefine, discordPath, chainPath, keepLocalControl, abControlPercentNew,
           chainLanguage, versionConfigs);
};
struct Remote_MonopolyDefine {
    std::string startTime = "1970-01-01-00";
    std::string endTime = "1971-01-01-00";

    FIELDS(Remote_MonopolyDefine, startTime, endTime);
};
struct RemoteSettingsData {
    BattlePassRemoteSettingData battlePassData;
    Ads_RemoteData ads_remote_data;
    GameLimitDefine gameLimit;
    Remote_GlobalityDefine remote_Globality;
    Remote_MonopolyDefine monopoly;

    FIELDS(RemoteSettingsData, battlePassData, ads_remote_data, gameLimit, remote_Globality, monopoly);
};