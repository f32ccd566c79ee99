#include <algorithm>
#include <chrono>
#include <utility>

#include "core/Tools.h"
#include "core/delog.h"
#include "core/time/DailyTimer.h"
#include "core/time/TimerSvc.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/save/Network.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"

// What a new day and a new week bring.

namespace {

constexpr auto Day = static_cast<std::int64_t>(TimerSvc::DayMilliseconds);
constexpr int NewDayOffer = 11205;          // row of the sheet `PushPack`
constexpr std::size_t RememberedDays = 60;  // more than a month, for which cards pay
constexpr int DaysOfDoubt = 7;  // days of play after which a clock that was turned back is taken for right
constexpr int EveryWeek = 2;    // a `refreshType` of the sheet `ChallengeShop`

bool IsSameWeek(std::int64_t a, std::int64_t b) {
    using namespace std::chrono;
    const auto dayOf = [](std::int64_t stamp) { return floor<days>(LocalTime(milliseconds(stamp))); };
    return CalcUtility::IsWeek(dayOf(a), dayOf(b));
}

/// Changes from the missions of one moment's week to those of another's. The former are set aside. Those that
/// lay there go on when they are of this week, since the clock was turned there and back. Returns whether the
/// week only begins.
bool ChangeWeek(PlayerDataStruct& data, std::int64_t from, std::int64_t to) {
    if (IsSameWeek(from, to)) return false;
    DailyMissionData& missions = data.dailyMission;
    EndedCycles& other = data.endedCycles;
    const bool begins = !IsSameWeek(other.weekTime, to);
    if (begins) {
        other.weekMissions = missions.weekMissionStructs;
        for (DailyMissionStruct& mission : other.weekMissions)
            mission = {.sheetId = mission.sheetId};
        other.weekChests = other.weekScore = 0;
    }
    std::swap(missions.weekMissionStructs, other.weekMissions);
    std::swap(missions.weekLivenessRewardRecord, other.weekChests);
    std::swap(missions.weekScore, other.weekScore);
    other.weekTime = from;
    return begins;
}

/// Calls `visit` with each moment from which something counts that comes back or ends with time: its name,
/// its number when there are several, the moment, and the latest that makes sense.
void VisitTimes(PlayerDataStruct& data, auto visit) {
    constexpr int single = -1;
    const std::int64_t midnight = TimerSvc::GetTodayMillisecond();
    std::int64_t firstMidnight = data.firstDay * Day;
    visit("first day", single, firstMidnight, midnight);
    data.firstDay = firstMidnight / Day;
    visit("missions", single, data.dailyMission.dailyMissionTime, midnight);
    visit("sale", single, data.flashSaleData.CDTime, midnight);
    visit("shop", single, data.shopData.lastShopUpdateTime, midnight);
    for (auto& [period, gifts] : data.periodicGiftPackDic)
        visit("gifts", period, gifts.timer, midnight);

    const std::int64_t now = Truncate64(TimerSvc::serverTime);
    visit("wooden crate", single, data.shopData.woodChestFreeTime, now);
    visit("golden crate", single, data.shopData.goldenChestFreeTime, now);
    visit("sign-in", single, data.signInData.lastSignInTime, now);
    visit("idle", single, data.afkData.afkt, now);
    visit("dice", single, data.monopolyDataV2.monopolyPlayerData.diceTime, now);
    for (auto& [pack, claims] : data.newbieDic)
        visit("newcomer", pack, claims.lastSignInTime, now);
    for (auto& [pack, start] : data.timeLimitPack)
        visit("pack", pack, start, now);
    for (auto& [trap, pack] : data.cardAssistPacks)
        visit("card", static_cast<int>(trap), pack.time, now);

    const std::int64_t utcNow = Tools::GetTimestamp();
    visit("stamina", single, data.powerTime, utcNow);
    for (std::size_t slot = 0; slot < data.videoBuffTime.size(); ++slot)
        visit("blessing", static_cast<int>(slot), data.videoBuffTime[slot], utcNow);
}

/// Adds the days with a purchase of a cycle that has ended too early to those that were counted since.
void ResumePurchaseDays(PlayerDataStruct& data) {
    const PeriodicGiftPackData* const cycle = data.periodicGiftPackDic.Find(2);
    const std::int64_t today = TimerSvc::GetTodayMillisecond();
    if (!cycle || cycle->timer <= today + Day || data.endedCycles.purchasesFrom + 30 * Day <= today) return;
    data.purchaseCount += std::exchange(data.endedCycles.purchaseCount, 0);
    data.AccumulatedRecharge += std::exchange(data.endedCycles.claimedPurchases, 0);
}

}  // namespace

void PlayerData::MatchDayData() {
    if (!TimerSvc::CheckServerTime()) return;
    const int today = static_cast<int>(TimerSvc::GetDayNumber());
    MatchOldData();
    GenerateGradeCardDict();
    FollowClock();
    if (data.lastDayTime < today) BeginDay(today);
    if (data.lastDayTime > today) {
        // A journey to the west: the day comes again tomorrow, and doesn't pay twice.
        data.normalCardDayGet = data.seniorCardDayGet = true;
    }
    Save();
}

bool PlayerData::IsDayToSettle() const {
    return TimerSvc::CheckServerTime() && data.lastDayTime < TimerSvc::GetDayNumber();
}

// ---- A clock that is turned

void PlayerData::FollowClock() {
    if (!TimerSvc::CheckServerTime()) return;
    const int today = static_cast<int>(TimerSvc::GetDayNumber());
    if (data.lastDayTime > 0) FollowTimes();  // before the first day, nothing has begun
    const bool isBack = data.lastDayTime > today + 1;
    const bool hasBegun = data.lastDayTime < today && std::ranges::count(data.settledDays, today) > 0;
    ForgiveWrongClock(today);
    if (isBack || hasBegun) SettleAsClaimed(today);
}

/// What counts from a moment ahead would stand still until then, so it counts from now. When that moment
/// comes after all, what was claimed or begun then must neither come twice nor be lost: perhaps only the
/// clock that was turned back was wrong. A day ahead is a journey.
void PlayerData::FollowTimes() {
    ResumePurchaseDays(data);
    const std::int64_t missionDay = data.dailyMission.dailyMissionTime;
    TurnedClock& turned = data.turnedClock;
    VisitTimes(data, [&](const char* kind, int number, std::int64_t& time, std::int64_t latest) {
        const bool isAhead = time > latest + Day;
        if (!isAhead && turned.times.IsEmpty()) return;
        const std::string name = number < 0 ? kind : kind + (" " + std::to_string(number));
        const std::int64_t* const known = turned.times.Find(name);
        const std::int64_t ahead = std::max(known ? *known : time, time);
        if (isAhead) {
            turned.loginDay = data.loginDayCount;
            turned.times[name] = ahead;
            time = latest;
        } else if (known && ahead <= latest) {
            time = ahead;
            turned.times.Remove(name);
        }
    });
    ChangeWeek(data, missionDay, data.dailyMission.dailyMissionTime);
}

/// Nobody knows on which days the player came while the clock was wrong. So when it comes right, each day of
/// the last month counts as played, and the cards get back those that they have lost. Letters that wait may
/// seem too old, and are written anew.
void PlayerData::ForgiveWrongClock(int today) {
    const int settled = static_cast<int>(data.lastDayTime);
    const bool wasAhead = settled > today + 1;
    const bool wasBehind =
        std::ranges::any_of(data.settledDays, [=](int begun) { return settled < begun && begun < today; });
    if (!wasAhead && !wasBehind) return;
    const int monthAgo = today - MonthlyCard::DaysOfAPurchase;
    for (int day = monthAgo; day < today; ++day)
        data.CountPlayedDay(day);
    for (MonthlyCard* const card : {&data.monthlyCardNormal, &data.monthlyCardSenior}) {
        card->GiveBackFrom(monthAgo);
        card->GoOnAfter(today - 1);
    }
    for (auto& [mail, letter] : data.cardLetters)
        letter.isDateWrong = true;
}

/// Goes on with a date without beginning it. A card that hasn't paid for it keeps the day.
void PlayerData::SettleAsClaimed(int today) {
    data.CountPlayedDay(today);
    data.lastDayTime = today;
    data.normalCardDayGet = data.seniorCardDayGet = true;
    if (const auto* const unclaimed = data.monthlyGemNotGet.Find(today)) {  // since it began
        data.SendByLetter(*unclaimed);
        data.monthlyGemNotGet.Remove(today);
    }
    for (MonthlyCard* const card : {&data.monthlyCardNormal, &data.monthlyCardSenior})
        card->GoOnAfter(today);
}

// ---- A new day

void PlayerData::BeginDay(int today) {
    if (IsNewWeek(today)) BeginWeek();
    data.settledDays.insert(std::ranges::upper_bound(data.settledDays, today), today);
    if (data.settledDays.size() > RememberedDays) data.settledDays.erase(data.settledDays.begin());
    data.CountPlayedDay(today);
    data.lastDayTime = today;
    ++data.loginDayCount;
    if (data.loginDayCount > data.turnedClock.loginDay + DaysOfDoubt) data.turnedClock = {};
    AchievementSystem::ReportCount(AchievementSystem::Counter::loginDay);
    dayPlayTimeData.dayPlayTime = 0.0f;
    data.dayKillCount = 0;
    data.missionModeClearTimeDaily = 0;
    data.dungeonClearCount = 0;
    data.rebornTimes = 0;
    data.normalCardDayGet = data.monthlyCardNormal.BeginDay(today);
    data.seniorCardDayGet = data.monthlyCardSenior.BeginDay(today);

    data.talentFree = true;
    data.talentResetCount = data.powerVideoCount = data.powerGemCount = 0;
    data.afkData.videoQBC = data.afkData.gemQBC = 0;
    data.challengeModeData.challengeCoinBuyData = {};

    data.goldModeTicket = std::max(data.goldModeTicket, Globality::goldModeTicketMax);
    data.cardModeTicket = std::max(data.cardModeTicket, Globality::cardModeTicketMax);
    data.goldModeTicketBuyCount = data.cardModeTicketBuyCount = Globality::ModeTicketBuyCount;
    data.goldModeTicketADBuyCount = data.cardModeTicketADBuyCount = Globality::ModeTicketADBuyCount;

    MonopolyData& board = data.monopolyDataV2;
    board.shopVideoCount = board.diceBuyCount = 0;
    board.yieldGetMissions.clear();
    board.hasGotMissions.clear();
    board.notAccomplishedMissions.clear();
    for (const auto& mission : DataManager::Instance().GetRowDataList<MonopolyEventMission>()) {
        board.notAccomplishedMissions.push_back(mission.id);
    }
    board.paymentId_payTimes.Clear();

    NoobSevenDaysStruct& newcomer = data.noobSevenDaysStruct;
    if (newcomer.hasUnlocked) newcomer.checkDay = std::min(newcomer.checkDay + 1, 7);

    if (DailyTimer* const timer = DailyTimer::FindInstance()) timer->GenPushPack(NewDayOffer);
    static_cast<void>(Network::Save());
}

/// The endless shop's goods of the week come back with the first day of it on which the player comes.
bool PlayerData::IsNewWeek(int today) {
    using namespace std::chrono;
    const local_days date{days(today)};
    const local_days monday = date - (weekday(date) - Monday);
    const double mondayStamp = TimerSvc::ConvertToTimeStamp(monday, true);
    const std::int64_t week = Truncate64(mondayStamp / TimerSvc::DayMilliseconds);
    delog::Log("[PlayerData] MatchDayData:\n 当前周一:" + std::to_string(week) + ",数据里的周一:" +
               std::to_string(data.lastWeekTime_1) + ",周一时间戳:" + NumberText(mondayStamp));
    if (std::exchange(data.lastWeekTime_1, week) == week) return false;
    const int first = static_cast<int>(monday.time_since_epoch().count());
    return std::ranges::none_of(data.settledDays, [=](int day) { return day >= first && day < first + 7; });
}

void PlayerData::BeginWeek() {
    for (auto& [id, bought] : data.challengeModeData.menuShopData) {
        const ChallengeShop* row = DataManager::Instance().GetData<ChallengeShop>(id);
        if (row && row->refreshType == EveryWeek) bought.buyCount = 0;
    }
}

void PlayerData::ClearDailyMission() {
    DailyMissionData& missions = GetDailyMissionData();
    const std::int64_t today = TimerSvc::GetTodayMillisecond();
    ClearWeeklyMission();
    missions.dailyMissionTime = today;
    missions.dailyMissionStructs.clear();
    missions.dailyVideoCount = missions.dailyScore = missions.dailyLivenessRewardRecord = 0;
}

void PlayerData::ClearWeeklyMission() {
    DailyMissionData& missions = data.dailyMission;
    if (ChangeWeek(data, missions.dailyMissionTime, TimerSvc::GetTodayMillisecond()))
        missions.weekMissionStructs.clear();  // the tables may have others by now
}

void PlayerData::ClearPurchaseDays() {
    data.endedCycles.purchasesFrom = data.periodicGiftPackDic[2].timer;
    data.endedCycles.purchaseCount = std::exchange(data.purchaseCount, 0);
    data.endedCycles.claimedPurchases = std::exchange(data.AccumulatedRecharge, 0);
}

DailyMissionData& PlayerData::GetDailyMissionData() {
    Init();
    return data.dailyMission;
}
