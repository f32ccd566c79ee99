#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/save/SavedTime.h"
#include "engine/base/OrderedMap.h"

// What the save keeps of missions, passes and the other features that come back every day.
// Times are milliseconds of the game clock.

struct DailyMissionStruct {
    int sheetId = 0;
    bool isRH = false;  // may not be drawn anew any more
    int curCount = 0;
    bool isSRD = false;  // reward claimed

    bool operator==(const DailyMissionStruct&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, DailyMissionStruct& record) {
    visitor("sheetId", record.sheetId);
    visitor("isRH", record.isRH);
    visitor("curCount", record.curCount);
    visitor("isSRD", record.isSRD);
}

struct DailyMissionData {
    std::vector<DailyMissionStruct> dailyMissionStructs;
    std::vector<DailyMissionStruct> weekMissionStructs;
    int dailyVideoCount = 0;
    std::int64_t dailyMissionTime = 0;  // start of the mission day
    int totalRefreshCount = 0;
    int dailyScore = 0;
    int dailyLivenessRewardRecord = 0;  // a bit for each chest claimed
    int weekLivenessRewardRecord = 0;
    int weekScore = 0;

    bool operator==(const DailyMissionData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, DailyMissionData& record) {
    visitor("dailyMissionStructs", record.dailyMissionStructs);
    visitor("weekMissionStructs", record.weekMissionStructs);
    visitor("dailyVideoCount", record.dailyVideoCount);
    visitor("dailyMissionTime", record.dailyMissionTime);
    visitor("totalRefreshCount", record.totalRefreshCount);
    visitor("dailyScore", record.dailyScore);
    visitor("dailyLivenessRewardRecord", record.dailyLivenessRewardRecord);
    visitor("weekLivenessRewardRecord", record.weekLivenessRewardRecord);
    visitor("weekScore", record.weekScore);
}

struct SignInItemData {
    bool isSign = false;
    bool isVideo = false;

    bool operator==(const SignInItemData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, SignInItemData& record) {
    visitor("isSign", record.isSign);
    visitor("isVideo", record.isVideo);
}

struct SignInData {
    int signInCount = 0;
    int totalSignInCount = 0;
    int accumulateSignInRewardNum = 0;
    std::int64_t lastSignInTime = 0;
    OrderedMap<int, SignInItemData> signInDic;  // day

    bool operator==(const SignInData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, SignInData& record) {
    visitor("signInCount", record.signInCount);
    visitor("totalSignInCount", record.totalSignInCount);
    visitor("accumulateSignInRewardNum", record.accumulateSignInRewardNum);
    visitor("lastSignInTime", record.lastSignInTime);
    visitor("signInDic", record.signInDic);
}

struct BattlePassSeasonData {
    int season = 1;
    int level = 0;
    int exp = 0;
    int totalExp = 0;
    bool isPayPass = false;
    int freeGetProgress = 0;
    int payGetProgress = 0;
    int extraRewardProgress = 0;
    int extraGoldProgress = 0;
    int gemUp = 0;

    bool operator==(const BattlePassSeasonData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, BattlePassSeasonData& record) {
    visitor("season", record.season);
    visitor("level", record.level);
    visitor("exp", record.exp);
    visitor("totalExp", record.totalExp);
    visitor("isPayPass", record.isPayPass);
    visitor("freeGetProgress", record.freeGetProgress);
    visitor("payGetProgress", record.payGetProgress);
    visitor("extraRewardProgress", record.extraRewardProgress);
    visitor("extraGoldProgress", record.extraGoldProgress);
    visitor("gemUp", record.gemUp);
}

struct BattlePassData {
    OrderedMap<int, BattlePassSeasonData> passData;  // season

    bool operator==(const BattlePassData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, BattlePassData& record) {
    visitor("passData", record.passData);
}

struct GrowthFundPageData {
    int gf1 = 0;
    int gf2 = 0;
    int gf3 = 0;
    bool gf2_pay = false;
    bool gf3_pay = false;

    bool operator==(const GrowthFundPageData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, GrowthFundPageData& record) {
    visitor("gf1", record.gf1);
    visitor("gf2", record.gf2);
    visitor("gf3", record.gf3);
    visitor("gf2_pay", record.gf2_pay);
    visitor("gf3_pay", record.gf3_pay);
}

struct GrowthFundData {
    OrderedMap<int, GrowthFundPageData> growthdata;  // page

    bool operator==(const GrowthFundData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, GrowthFundData& record) {
    visitor("growthdata", record.growthdata);
}

struct CollectStarData {
    bool isGet = false;
    bool isVideo = false;

    bool operator==(const CollectStarData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, CollectStarData& record) {
    visitor("isGet", record.isGet);
    visitor("isVideo", record.isVideo);
}

struct CollectStarSystemData {
    OrderedMap<int, CollectStarData> collectStarDic;  // milestone

    bool operator==(const CollectStarSystemData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, CollectStarSystemData& record) {
    visitor("collectStarDic", record.collectStarDic);
}

struct MissionTaskData {
    int MissionTaskShowId = 13001;
    int missionStartProgress = -1;

    bool operator==(const MissionTaskData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, MissionTaskData& record) {
    visitor("MissionTaskShowId", record.MissionTaskShowId);
    visitor("missionStartProgress", record.missionStartProgress);
}

/// The seven days of a newcomer.
struct NoobSevenDaysStruct {
    bool hasUnlocked = false;
    SavedTime unlockServerTime;
    SavedTime expireServerTime;
    bool hasUnlockAni = false;
    int checkDay = -1;  // open pages
    int vitalityValue = 0;
    int openChestNum = 0;
    int killMonsterNum = 0;
    int earlyReleaseNum = 0;
    int videoNum = 0;
    int equipmentUpGradeNum = 0;
    int equipmentCombineNum = 0;
    int talentPointUseNum = 0;
    int gainGemNum = 0;
    std::vector<int> hasGotMissions;

    bool operator==(const NoobSevenDaysStruct&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, NoobSevenDaysStruct& record) {
    visitor("hasUnlocked", record.hasUnlocked);
    visitor("unlockServerTime", record.unlockServerTime);
    visitor("expireServerTime", record.expireServerTime);
    visitor("hasUnlockAni", record.hasUnlockAni);
    visitor("checkDay", record.checkDay);
    visitor("vitalityValue", record.vitalityValue);
    visitor("openChestNum", record.openChestNum);
    visitor("killMonsterNum", record.killMonsterNum);
    visitor("earlyReleaseNum", record.earlyReleaseNum);
    visitor("videoNum", record.videoNum);
    visitor("equipmentUpGradeNum", record.equipmentUpGradeNum);
    visitor("equipmentCombineNum", record.equipmentCombineNum);
    visitor("talentPointUseNum", record.talentPointUseNum);
    visitor("gainGemNum", record.gainGemNum);
    visitor("hasGotMissions", record.hasGotMissions);
}

/// Reward type -> key -> amount.
using RewardMap = OrderedMap<int, OrderedMap<int, int>>;

/// Rewards for being away.
struct AFKData {
    RewardMap abk;  // gathered since the last collection
    std::int64_t ac = 0;
    std::int64_t afkt = 0;  // start of the idle time
    int videoQBC = 0;
    int gemQBC = 0;
    RewardMap qabk;  // the prepared quick reward
    int curTier = 0;

    bool operator==(const AFKData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, AFKData& record) {
    visitor("abk", record.abk);
    visitor("ac", record.ac);
    visitor("afkt", record.afkt);
    visitor("videoQBC", record.videoQBC);
    visitor("gemQBC", record.gemQBC);
    visitor("qabk", record.qabk);
    visitor("curTier", record.curTier);
}

struct AccomplishedAndGot {
    bool isCompeleted = false;
    bool isGot = false;

    bool operator==(const AccomplishedAndGot&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, AccomplishedAndGot& record) {
    visitor("isCompeleted", record.isCompeleted);
    visitor("isGot", record.isGot);
}

struct InnerFightEndStruct {
    int endNum = 0;
    int levelId = 0;
    int levelNum = 0;
    int maxHp = 0;
    int clearHp = 0;
    int stars = 0;
    bool isWin = false;

    bool operator==(const InnerFightEndStruct&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, InnerFightEndStruct& record) {
    visitor("endNum", record.endNum);
    visitor("levelId", record.levelId);
    visitor("levelNum", record.levelNum);
    visitor("maxHp", record.maxHp);
    visitor("clearHp", record.clearHp);
    visitor("stars", record.stars);
    visitor("isWin", record.isWin);
}

/// Kept by the names of an enumeration.
using CountByName = OrderedMap<std::string, int>;

struct AchievementData {
    OrderedMap<int, OrderedMap<int, AccomplishedAndGot>>
        achivevmentid_loopLayer_status;  // achievement -> layer
    int killCount = 0;
    OrderedMap<int, bool> unitid_backhome;
    int blowupCount = 0;
    OrderedMap<int, CountByName> unitid_dieReason_count;
    OrderedMap<int, CountByName> unitid_pushSource_count;
    int endNumIdx = 0;
    OrderedMap<int, InnerFightEndStruct> endNum_endInfo;
    int challengeCoinGain = 0;
    int challengeCoinCost = 0;
    int bloodStoneCostByChallengeModeCardRefresh = 0;
    int bloodStoneCostByChallengeModeCardBuy = 0;
    int goldModeFailCount = 0;
    int challengeodeFailCount = 0;
    OrderedMap<int, int> challengeodeDiffClearCount;
    OrderedMap<int, int> roleId_winCount;
    OrderedMap<int, int> roleId_loseCount;
    int outTrapUpgradeCount = 0;
    int outTrapBreakThroughCount = 0;
    int wallTrapBuildCount = 0;
    int floorTrapBuildCount = 0;
    int earlyRealeseCount = 0;
    OrderedMap<int, int> challengeBlockId_BlockSelectCount;
    int challengeBuffId = 0;
    int challengeBuffSelectCount = 0;
    int equipmentUpgradeCount = 0;
    int equipmentCombineCount = 0;
    OrderedMap<int, int> equipmentGain;
    OrderedMap<int, int> videoType_count;
    int talentResetCount = 0;
    int talentLearnCount = 0;
    int chestOpenCount = 0;
    int dailyShopBuyCount = 0;
    int dailyMissionCount = 0;
    int weekMissionCount = 0;
    std::vector<int> hasGotAchievementType;

    bool operator==(const AchievementData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, AchievementData& record) {
    visitor("achivevmentid_loopLayer_status", record.achivevmentid_loopLayer_status);
    visitor("killCount", record.killCount);
    visitor("unitid_backhome", record.unitid_backhome);
    visitor("blowupCount", record.blowupCount);
    visitor("unitid_dieReason_count", record.unitid_dieReason_count);
    visitor("unitid_pushSource_count", record.unitid_pushSource_count);
    visitor("endNumIdx", record.endNumIdx);
    visitor("endNum_endInfo", record.endNum_endInfo);
    visitor("challengeCoinGain", record.challengeCoinGain);
    visitor("challengeCoinCost", record.challengeCoinCost);
    visitor("bloodStoneCostByChallengeModeCardRefresh", record.bloodStoneCostByChallengeModeCardRefresh);
    visitor("bloodStoneCostByChallengeModeCardBuy", record.bloodStoneCostByChallengeModeCardBuy);
    visitor("goldModeFailCount", record.goldModeFailCount);
    visitor("challengeodeFailCount", record.challengeodeFailCount);
    visitor("challengeodeDiffClearCount", record.challengeodeDiffClearCount);
    visitor("roleId_winCount", record.roleId_winCount);
    visitor("roleId_loseCount", record.roleId_loseCount);
    visitor("outTrapUpgradeCount", record.outTrapUpgradeCount);
    visitor("outTrapBreakThroughCount", record.outTrapBreakThroughCount);
    visitor("wallTrapBuildCount", record.wallTrapBuildCount);
    visitor("floorTrapBuildCount", record.floorTrapBuildCount);
    visitor("earlyRealeseCount", record.earlyRealeseCount);
    visitor("challengeBlockId_BlockSelectCount", record.challengeBlockId_BlockSelectCount);
    visitor("challengeBuffId", record.challengeBuffId);
    visitor("challengeBuffSelectCount", record.challengeBuffSelectCount);
    visitor("equipmentUpgradeCount", record.equipmentUpgradeCount);
    visitor("equipmentCombineCount", record.equipmentCombineCount);
    visitor("equipmentGain", record.equipmentGain);
    visitor("videoType_count", record.videoType_count);
    visitor("talentResetCount", record.talentResetCount);
    visitor("talentLearnCount", record.talentLearnCount);
    visitor("chestOpenCount", record.chestOpenCount);
    visitor("dailyShopBuyCount", record.dailyShopBuyCount);
    visitor("dailyMissionCount", record.dailyMissionCount);
    visitor("weekMissionCount", record.weekMissionCount);
    visitor("hasGotAchievementType", record.hasGotAchievementType);
}
