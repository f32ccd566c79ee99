/*
 * Plain records of the progress and claims in missions, sign-in, passes, idle rewards and
 * achievements. Small records sit in lists or maps of a larger one for their feature, and the keys
 * of these maps are days, seasons, pages, milestones or rows. The records hold state only: rules
 * such as limits, daily resets and the order of completing and claiming must be kept by the code
 * that changes them.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/save/SavedTime.h"
#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// What the save keeps of missions, passes and the other features that come back every day.
// Times are milliseconds of the game clock.

struct DailyMissionStruct {
    int sheetId = 0;
    bool isRH = false;  // can't be exchanged for another any more
    int curCount = 0;
    bool isSRD = false;  // reward claimed

    bool operator==(const DailyMissionStruct&) const = default;

    FIELDS(DailyMissionStruct, sheetId, isRH, curCount, isSRD);
};
struct DailyMissionData {
    std::vector<DailyMissionStruct> dailyMissionStructs;
    std::vector<DailyMissionStruct> weekMissionStructs;
    int dailyVideoCount = 0;
    // Needs 64 bits: an `int` of milliseconds would run out after about 24 days.
    std::int64_t dailyMissionTime = 0;  // start of the mission day
    int totalRefreshCount = 0;
    // Rises when a reward of type `DailyScore` is granted: `Give` adds the amount directly,
    // without a limit. `WeekScore` does the same for `weekScore`, and neither touches the other.
    int dailyScore = 0;
    // Has to be tested and set by mask, not counted up: with bits 0 and 2 set it is 1 + 4 = 5,
    // which means two chests, not five.
    int dailyLivenessRewardRecord = 0;  // one bit for each claimed chest
    int weekLivenessRewardRecord = 0;
    int weekScore = 0;

    bool operator==(const DailyMissionData&) const = default;

    FIELDS(DailyMissionData, dailyMissionStructs, weekMissionStructs, dailyVideoCount, dailyMissionTime,
           totalRefreshCount, dailyScore, dailyLivenessRewardRecord, weekLivenessRewardRecord, weekScore);
};
// The two flags are independent: neither is derived from the other, so each has to be set and
// cleared by itself.
struct SignInItemData {
    bool isSign = false;
    bool isVideo = false;

    bool operator==(const SignInItemData&) const = default;

    FIELDS(SignInItemData, isSign, isVideo);
};
struct SignInData {
    int signInCount = 0;
    int totalSignInCount = 0;
    int accumulateSignInRewardNum = 0;
    std::int64_t lastSignInTime = 0;
    OrderedMap<int, SignInItemData> signInDic;  // day

    bool operator==(const SignInData&) const = default;

    FIELDS(SignInData, signInCount, totalSignInCount, accumulateSignInRewardNum, lastSignInTime, signInDic);
};
// The defaults are those of a season just begun: no level, no experience, nothing claimed and no
// gold pass.
struct BattlePassSeasonData {
    int season = 1;
    int level = 0;
    int exp = 0;
    int totalExp = 0;
    bool isPayPass = false;
    // Is 10 in a fresh record even though `isPayPass` is false, so it tells something only
    // together with that flag.
    int paidLevels = 10;  // came with the gold pass; older games didn't count them, and the dearer one has 10
    int freeGetProgress = 0;
    int payGetProgress = 0;
    int extraRewardProgress = 0;
    int extraGoldProgress = 0;
    int gemUp = 0;

    bool operator==(const BattlePassSeasonData&) const = default;

    FIELDS(BattlePassSeasonData, season, level, exp, totalExp, isPayPass, paidLevels, freeGetProgress,
           payGetProgress, extraRewardProgress, extraGoldProgress, gemUp);
};
struct BattlePassData {
    // The season stands both in the key and in the record. A record made under key 3 still says
    // `season` 1 until it is set, so whoever adds one has to fill that field too.
    OrderedMap<int, BattlePassSeasonData> passData;  // season

    bool operator==(const BattlePassData&) const = default;

    FIELDS(BattlePassData, passData);
};
// Three numbers but only two payment flags: `gf1` has none beside it.
struct GrowthFundPageData {
    int gf1 = 0;
    int gf2 = 0;
    int gf3 = 0;
    bool gf2_pay = false;
    bool gf3_pay = false;

    bool operator==(const GrowthFundPageData&) const = default;

    FIELDS(GrowthFundPageData, gf1, gf2, gf3, gf2_pay, gf3_pay);
};
// Each page has a record of its own, so payment flags set on one page say nothing about another.
struct GrowthFundData {
    OrderedMap<int, GrowthFundPageData> growthdata;  // page

    bool operator==(const GrowthFundData&) const = default;

    FIELDS(GrowthFundData, growthdata);
};
struct CollectStarData {
    bool isGet = false;
    bool isVideo = false;

    bool operator==(const CollectStarData&) const = default;

    FIELDS(CollectStarData, isGet, isVideo);
};
struct CollectStarSystemData {
    OrderedMap<int, CollectStarData> collectStarDic;  // milestone

    bool operator==(const CollectStarSystemData&) const = default;

    FIELDS(CollectStarSystemData, collectStarDic);
};
// The defaults already name a task, 13001, so a fresh record can't be told from one that stands at
// that task by the id alone.
struct MissionTaskData {
    int MissionTaskShowId = 13001;
    // Starts at -1, which keeps "not noted yet" apart from a progress that began at 0.
    int missionStartProgress = -1;

    bool operator==(const MissionTaskData&) const = default;

    FIELDS(MissionTaskData, MissionTaskShowId, missionStartProgress);
};
/// The event of a new player's first seven days.
struct NoobSevenDaysStruct {
    bool hasUnlocked = false;
    // This and the next field are `SavedTime`, unlike the plain 64-bit numbers elsewhere among
    // these records, so they can't be mixed without converting.
    SavedTime unlockServerTime;
    SavedTime expireServerTime;
    bool hasUnlockAni = false;
    // Starts at -1, lower than even "no page open", so code that uses it as a count or an index
    // has to expect a negative number.
    int checkDay = -1;  // how many days' pages are open
    int vitalityValue = 0;
    // This counter and those after it belong to the event and start at 0 with its record.
    // `AchievementData` has counters of its own for chests, upgrades and merges, so a deed that
    // matters to both must be added in both places.
    int openChestNum = 0;
    int killMonsterNum = 0;
    int earlyReleaseNum = 0;
    int videoNum = 0;
    int equipmentUpGradeNum = 0;
    int equipmentCombineNum = 0;
    int talentPointUseNum = 0;
    int gainGemNum = 0;
    std::vector<int> hasGotMissions;
    // An entry is the threshold, not a position: a claimed reward that needs 40 vitality is stored
    // as 40. If the threshold in the table changes, the old entry no longer matches.
    std::vector<int> hasGotStepRewards;  // by the vitality that each reward needs

    bool operator==(const NoobSevenDaysStruct&) const = default;

    FIELDS(NoobSevenDaysStruct, hasUnlocked, unlockServerTime, expireServerTime, hasUnlockAni, checkDay,
           vitalityValue, openChestNum, killMonsterNum, earlyReleaseNum, videoNum, equipmentUpGradeNum,
           equipmentCombineNum, talentPointUseNum, gainGemNum, hasGotMissions, hasGotStepRewards);
};
/// Reward type -> key -> amount
using RewardMap = OrderedMap<int, OrderedMap<int, int>>;

/// The rewards that gather while the player is away.
struct AFKData {
    // For example {0: {0: 500}, 2: {7: 3}} is 500 gold and three cards of trap row 7, with the
    // numbers of `ShowRewardType`. A type and key have a single amount, so gathering more of the
    // same has to add to it, not replace it.
    RewardMap abk;  // gathered since the last collection
    std::int64_t ac = 0;
    std::int64_t afkt = 0;  // start of the idle time
    int videoQBC = 0;
    int gemQBC = 0;
    // Has the same shape as `abk` but is separate from it, so preparing or giving the quick reward
    // needn't disturb what has gathered.
    RewardMap qabk;  // the prepared quick reward
    int curTier = 0;

    bool operator==(const AFKData&) const = default;

    FIELDS(AFKData, abk, ac, afkt, videoQBC, gemQBC, qabk, curTier);
};
// Two flags give three useful states: neither set is still open, only the first is ready to claim,
// both are finished. The type doesn't prevent the claimed flag from standing alone, so the first
// has to be set before the second.
struct AccomplishedAndGot {
    bool isCompeleted = false;
    bool isGot = false;

    bool operator==(const AccomplishedAndGot&) const = default;

    FIELDS(AccomplishedAndGot, isCompeleted, isGot);
};
struct InnerFightEndStruct {
    int endNum = 0;
    int levelId = 0;
    int levelNum = 0;
    int maxHp = 0;
    int clearHp = 0;
    int stars = 0;
    bool isWin = false;

    bool operator==(const InnerFightEndStruct&) const = default;

    FIELDS(InnerFightEndStruct, endNum, levelId, levelNum, maxHp, clearHp, stars, isWin);
};
/// The names are those of an enumeration's members.
using CountByName = OrderedMap<std::string, int>;

struct AchievementData {
    // Each layer of an achievement has its own pair of flags, so claiming layer 1 leaves layer 2
    // untouched. A layer without an entry has no state yet, and the reader has to treat that as
    // not accomplished.
    OrderedMap<int, OrderedMap<int, AccomplishedAndGot>>
        achivevmentid_loopLayer_status;  // achievement -> layer
    int killCount = 0;
    OrderedMap<int, bool> unitid_backhome;
    int blowupCount = 0;
    // Unit, then name, then count. As the inner key is text, renumbering the enumeration does no
    // harm, but renaming a member starts a new count and leaves the old one behind under the old
    // name.
    OrderedMap<int, CountByName> unitid_dieReason_count;
    OrderedMap<int, CountByName> unitid_pushSource_count;
    int endNumIdx = 0;
    OrderedMap<int, InnerFightEndStruct> endNum_endInfo;
    // Gain and cost are two separate totals: neither is reduced by the other, and what a player
    // holds can't be read from one alone.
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
    // Nothing in the record ties this list to the flags by achievement and layer above: code that
    // changes one has to see to the other itself.
    std::vector<int> hasGotAchievementType;

    // Covers each counter and map, so a single kill more makes two records unequal.
    bool operator==(const AchievementData&) const = default;

    FIELDS(AchievementData, achivevmentid_loopLayer_status, killCount, unitid_backhome, blowupCount,
           unitid_dieReason_count, unitid_pushSource_count, endNumIdx, endNum_endInfo, challengeCoinGain,
           challengeCoinCost, bloodStoneCostByChallengeModeCardRefresh, bloodStoneCostByChallengeModeCardBuy,
           goldModeFailCount, challengeodeFailCount, challengeodeDiffClearCount, roleId_winCount,
           roleId_loseCount, outTrapUpgradeCount, outTrapBreakThroughCount, wallTrapBuildCount,
           floorTrapBuildCount, earlyRealeseCount, challengeBlockId_BlockSelectCount, challengeBuffId,
           challengeBuffSelectCount, equipmentUpgradeCount, equipmentCombineCount, equipmentGain,
           videoType_count, talentResetCount, talentLearnCount, chestOpenCount, dailyShopBuyCount,
           dailyMissionCount, weekMissionCount, hasGotAchievementType);
};
