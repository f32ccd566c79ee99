#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "data/GameTypes.h"
#include "data/save/AnalyticsRecords.h"
#include "data/save/BadgeRecords.h"
#include "data/save/BaseEquipItem.h"
#include "data/save/BoardRecords.h"
#include "data/save/GameHistory.h"
#include "data/save/HeroRecords.h"
#include "data/save/MissionRecords.h"
#include "data/save/MonthlyCard.h"
#include "data/save/OnlineRecords.h"
#include "data/save/PlayerProfile.h"
#include "data/save/ShopRecords.h"
#include "engine/base/Describe.h"

/// What counted from moments ahead when the clock was turned back.
struct TurnedClock {
    int loginDay = 0;                             // the `loginDayCount` then
    OrderedMap<std::string, std::int64_t> times;  // by the names in PlayerDataDays.cpp

    bool operator==(const TurnedClock&) const = default;

    FIELDS(TurnedClock, loginDay, times);
};

/// What the last renewals have ended: the week's missions, and the thirty days in which purchases were
/// counted. It goes on when they came of a clock that was ahead.
struct EndedCycles {
    std::int64_t weekTime = 0;  // a moment of that week
    std::vector<DailyMissionStruct> weekMissions;
    int weekChests = 0;
    int weekScore = 0;
    std::int64_t purchasesFrom = 0;
    int purchaseCount = 0;
    int claimedPurchases = 0;

    bool operator==(const EndedCycles&) const = default;

    FIELDS(EndedCycles, weekTime, weekMissions, weekChests, weekScore, purchasesFrom, purchaseCount,
           claimedPurchases);
};

/// Everything that the game remembers of one player: a record for each feature beside the plain values. What
/// stands at the fields is what a stored save lacks when it was written before the field existed; a new
/// player gets `SetDefaultValue` on top. Maps are keyed by table rows where nothing else is said.
struct PlayerDataStruct {
    std::string playerName;
    bool firstNameChange = false;
    PlayerProfile profile;
    std::string version;  // of the game that made the record
    bool hasGuide = false;
    int videoCount = 0;  // rewarded ads watched to the end

    bool isMusicOn = false;
    bool isSoundOn = false;
    std::string playerLanguageFromCode = "defaultLanguage";

    int loginDayCount = 0;  // days on which the game was played

    int chapter = 0;            // the one shown in the menu
    int level = 0;              // of the account
    int levelPoint = 0;         // level-up choices still open
    int chestLv = 0;            // 1 to 10 once read
    std::int64_t chestExp = 0;  // towards the next chest level
    std::int64_t exp = 0;       // towards the next level
    int heart = 0;              // full heart bar of the battle screen
    std::int64_t gold = 0;
    std::int64_t challengeCoin = 0;
    std::int64_t gem = 0;
    int chapterProgress = 0;                 // highest chapter opened
    int missionProgress = 0;                 // last normal level won for the first time; -1 before any
    OrderedMap<int, int> missionStar;        // level -> stars
    OrderedMap<int, int> chapterDifficulty;  // chapter -> difficulty reached

    int talent = 0;           // unspent points
    int talentCost = 0;       // points invested
    bool talentFree = false;  // a free reset is left

    std::int64_t lastDayTime = 0;  // number of the settled day, by which everything daily goes
    std::vector<int> settledDays;  // the latest dates that have begun, in order: none begins twice
    std::vector<int> playedDays;   // the latest dates on which the player came, also to games taken over
    std::int64_t firstDay = -1;    // as `lastDayTime`; seasons that no server names are counted from it
    TurnedClock turnedClock;
    EndedCycles endedCycles;
    float dayPlayTime = 0.0f;           // unused; see DayPlayTime
    std::int64_t dayKillCount = 0;      // today
    int missionModeClearTimeDaily = 0;  // main levels won today
    int dungeonClearCount = 0;
    std::int64_t lastWeekTime_1 = 0;  // Monday of the last week reset
    std::int64_t lastUpdate = 0;      // UTC seconds of the last save

    int talentResetCount = 0;
    int talentStudyCount = 0;  // talents learned
    int qualityBonus = 0;
    int quantityBonus = 0;
    int goldBonus = 0;                        // per cent
    std::array<int, 3> levelBonusCount = {};  // how often quality, quantity and both were chosen

    int power = 30;  // stamina
    int powerGemCount = 0;
    int powerVideoCount = 0;
    std::int64_t powerTime = 0;  // UTC milliseconds; start of the running refill, 0 while full

    std::vector<TrapType> cardCollection;  // owned cards, in order of gain
    OrderedMap<TrapType, int> cardCount;   // spare cards
    OrderedMap<TrapType, int> trapLv;
    OrderedMap<TrapType, int> cardQuality;  // grade, 0 to 4
    OrderedMap<TrapType, int> cardLayer;    // absent or negative: none
    int cardGear = -1;                      // -1: spare cards not yet converted to gears

    RoleType curUsedRole = RoleType::WastelandMercenary;
    OrderedMap<RoleType, RoleData> roleDatas;
    std::vector<TrapType> equipTraps;  // the loadout
    std::vector<int> talentStudy;      // level of each TalentType
    OrderedMap<int, int> talentAside;  // talent without a row -> the level that it had

    ShopData shopData;
    bool hasTalentGuide = false;
    bool hasRoleGuide = false;
    bool hasCardGuide = false;
    bool needRoleGameGuide = false;

    int missionTaskId = 13001;

    std::vector<EquipItem> equipAll;      // every owned item
    std::vector<EquipItem> equipAside;    // those without a row, until it is back
    OrderedMap<int, EquipItem> curEquip;  // worn items by their `Id`; derived from equipAll
    int maxEquipmentCount = 500;          // unused
    OrderedMap<int, int> blueprint;       // equipment area -> count
    OrderedMap<int, int> compoundMar;     // area + quality x 10 -> merge materials
    int demotionCount = 0;                // level resets
    int qualityCount = 0;                 // merges
    int levelCount = 0;                   // level milestones reported
    int degradationCount = 0;             // quality resets

    int piggyBankCount = 0;
    int piggyBankStep = 0;       // index into the piggy-bank rows
    std::vector<int> meetUnits;  // unit rows
    bool isBuyVideoBuffPack = false;
    std::array<int, 3> videoBuffLevels = {};  // by blessing slot, as the next three
    std::array<std::int64_t, 3> videoBuffTime = {};
    std::array<int, 3> videoBuffCount = {};
    std::array<int, 3> videoBuffIDs = {};
    int videoBuffVip = 0;  // highest reward tier of videoCount

    bool gotoDiscord = false;
    bool bindingGoogleMission = false;
    OrderedMap<ChestKeyType, int> chestKeyDict;  // keys held
    OrderedMap<int, ChestInfo> chestOpenRecord;  // shop row

    int goldModeTicket = 0;
    int cardModeTicket = 0;
    OrderedMap<int, int> goldModeStar;  // level -> stars
    OrderedMap<int, int> cardModeStar;
    OrderedMap<int, bool> goldModeChest;  // level -> claimed
    OrderedMap<int, bool> cardModeChest;

    int abControl = 0;  // 0 group A, 1 group B
    bool abHasLocalControl = false;
    bool hasOpenGuideChest = false;
    int goldModeTicketBuyCount = 0;  // purchases left today, as the next three
    int goldModeTicketADBuyCount = 0;
    int cardModeTicketBuyCount = 0;
    int cardModeTicketADBuyCount = 0;

    std::int64_t curFightVlue = 0;  // combat power that the ranking server has
    int challengeModeProgress = 1;  // highest difficulty unlocked
    ChallengeModeData challengeModeData;
    std::vector<int> readFunc;  // features whose entry was opened
    bool newbiePack = false;

    DailyMissionData dailyMission;
    FlashSaleData flashSaleData;
    OrderedMap<int, std::int64_t> timeLimitPack;  // pack row -> start, game clock milliseconds
    OrderedMap<TrapType, CardAssistPack> cardAssistPacks;

    BattlePassData battlePassData;
    OrderedMap<int, int> collectStarData;  // older form of collectStarSystemData
    CollectStarSystemData collectStarSystemData;
    OrderedMap<int, OrderedMap<int, int>> collectChapterStarData;  // chapter -> difficulty -> 1 when claimed
    RedDot_Data redDot_Data;
    IAPLogEventData IAP_LogEventData;
    SignInData signInData;
    AFKData afkData;
    GrowthFundData growthFundData;
    RankingData rankingData;
    MissionTaskData missionTaskData;
    PaymentTimeRecord paymentTimeRecord;
    AchievementData achievementData;

    int rebornTimes = 0;  // revives used today
    MonopolyData monopolyDataV2;

    OrderedMap<int, int> newbieUnlock;  // pack position -> 1 when bought
    OrderedMap<int, NewbieSignInData> newbieDic;
    std::vector<int> isPushNewbiePackV_1_0;                     // features whose pack was offered
    OrderedMap<int, PeriodicGiftPackData> periodicGiftPackDic;  // 0 daily, 1 weekly, 2 monthly

    int purchaseCount = 0;        // days with a purchase in this recharge cycle
    bool isPurchase = false;      // today counts already
    int AccumulatedRecharge = 0;  // recharge-day rewards claimed
    bool isPeriodicPack = false;
    int maxPurchaseDay = 0;  // days that bring a reward

    NoobSevenDaysStruct noobSevenDaysStruct;
    HandBookStruct handBookStruct;
    OrderedMap<int, int> chestType_Count;  // kind of chest -> opened

    MonthlyCard monthlyCardNormal;
    MonthlyCard monthlyCardSenior;
    OrderedMap<int, std::vector<ShowRewardData>> monthlyGemNotGet;  // day -> rewards not collected
    OrderedMap<std::string, CardLetter> cardLetters;  // mail -> what it brings, until it is too old
    bool normalCardDayGet = false;
    bool seniorCardDayGet = false;
    bool monthlyCardRead = false;

    int videoTicketCount = 0;
    bool isCheat = false;  // only passed on, to the rankings
    GameHistory history;

    /// Notes that something was done which no other copy of the game may undo unasked.
    void CountDeed() { history.Count(lastDayTime); }
    /// Adds a date to `playedDays`.
    void CountPlayedDay(int day);
    /// Has what the monthly cards pay come by letter.
    void SendByLetter(std::vector<ShowRewardData> rewards);
    /// Returns the stars of the campaign.
    int StarCount() const;
    /// What a new player starts with.
    void SetDefaultValue();
    /// Brings what came from outside into its limits, and makes the worn items the owned ones.
    void Repair();
    /// Makes `curEquip` anew from the items that say they are worn.
    void RebuildEquip();

    FIELDS(PlayerDataStruct, playerName, firstNameChange, profile, version, hasGuide, videoCount, isMusicOn,
           isSoundOn, playerLanguageFromCode, loginDayCount, chapter, level, levelPoint, chestLv, chestExp,
           exp, heart, gold, challengeCoin, gem, chapterProgress, missionProgress, missionStar,
           chapterDifficulty, talent, talentCost, talentFree, lastDayTime, settledDays, playedDays,
           turnedClock, endedCycles, dayPlayTime, dayKillCount, missionModeClearTimeDaily, dungeonClearCount,
           lastWeekTime_1, lastUpdate, talentResetCount, talentStudyCount, qualityBonus, quantityBonus,
           goldBonus, levelBonusCount, power, powerGemCount, powerVideoCount, powerTime, cardCollection,
           cardCount, trapLv, cardQuality, cardLayer, cardGear, curUsedRole, roleDatas, equipTraps,
           talentStudy, talentAside, shopData, hasTalentGuide, hasRoleGuide, hasCardGuide, needRoleGameGuide,
           missionTaskId, equipAll, equipAside, curEquip, maxEquipmentCount, blueprint, compoundMar,
           demotionCount, qualityCount, levelCount, degradationCount, piggyBankCount, piggyBankStep,
           meetUnits, isBuyVideoBuffPack, videoBuffLevels, videoBuffTime, videoBuffCount, videoBuffIDs,
           videoBuffVip, gotoDiscord, bindingGoogleMission, chestKeyDict, chestOpenRecord, goldModeTicket,
           cardModeTicket, goldModeStar, cardModeStar, goldModeChest, cardModeChest, abControl,
           abHasLocalControl, hasOpenGuideChest, goldModeTicketBuyCount, goldModeTicketADBuyCount,
           cardModeTicketBuyCount, cardModeTicketADBuyCount, curFightVlue, challengeModeProgress,
           challengeModeData, readFunc, newbiePack, dailyMission, flashSaleData, timeLimitPack,
           cardAssistPacks, battlePassData, collectStarData, collectStarSystemData, collectChapterStarData,
           redDot_Data, IAP_LogEventData, signInData, afkData, growthFundData, rankingData, missionTaskData,
           paymentTimeRecord, achievementData, rebornTimes, monopolyDataV2, newbieUnlock, newbieDic,
           isPushNewbiePackV_1_0, periodicGiftPackDic, purchaseCount, isPurchase, AccumulatedRecharge,
           isPeriodicPack, maxPurchaseDay, noobSevenDaysStruct, handBookStruct, chestType_Count,
           monthlyCardNormal, monthlyCardSenior, monthlyGemNotGet, cardLetters, normalCardDayGet,
           seniorCardDayGet, monthlyCardRead, videoTicketCount, isCheat, firstDay, history);
};

/// What changes every few seconds, in a record of its own.
struct DayPlayTime {
    float dayPlayTime = 0.0f;     // real seconds played today
    std::int64_t lastUpdate = 0;  // UTC seconds

    bool operator==(const DayPlayTime&) const = default;

    FIELDS(DayPlayTime, dayPlayTime, lastUpdate);
};
