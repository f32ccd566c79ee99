#include <algorithm>
#include <chrono>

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

constexpr int NewDayOffer = 11205;  // row of the sheet `PushPack`

}  // namespace

void PlayerData::MatchDayData() {
    if (!TimerSvc::CheckServerTime()) return;
    const std::int64_t today = Truncate64(TimerSvc::serverTime / TimerSvc::DayMilliseconds);
    MatchOldData();
    GenerateGradeCardDict();
    if (data.lastDayTime < today) BeginDay(today);
    if (data.lastDayTime > today) {
        // The clock was set back: no second reward until it has caught up.
        data.normalCardDayGet = data.seniorCardDayGet = true;
    }
    MatchWeek();
    Save();
}

void PlayerData::BeginDay(std::int64_t today) {
    data.lastDayTime = today;
    ++data.loginDayCount;
    AchievementSystem::ReportCount(AchievementSystem::Counter::loginDay);
    dayPlayTimeData.dayPlayTime = 0.0f;
    data.dayKillCount = 0;
    data.missionModeClearTimeDaily = 0;
    data.rebornTimes = 0;
    data.normalCardDayGet = data.seniorCardDayGet = false;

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

void PlayerData::MatchWeek() {
    using namespace std::chrono;
    const local_days today = floor<days>(TimerSvc::GetServerTime());
    const local_days monday = today - (weekday(today) - Monday);
    const double mondayStamp = TimerSvc::ConvertToTimeStamp(monday, true);
    const std::int64_t week = Truncate64(mondayStamp / TimerSvc::DayMilliseconds);
    delog::Log("[PlayerData] MatchDayData:\n 当前周一:" + std::to_string(week) + ",数据里的周一:" +
               std::to_string(data.lastWeekTime_1) + ",周一时间戳:" + NumberText(mondayStamp));
    if (week == data.lastWeekTime_1) return;

    data.lastWeekTime_1 = week;
    constexpr int EveryWeek = 2;
    for (auto& [id, bought] : data.challengeModeData.menuShopData) {
        const ChallengeShop* row = DataManager::Instance().GetData<ChallengeShop>(id);
        if (row && row->refreshType == EveryWeek) bought.buyCount = 0;
    }
    static_cast<void>(Network::Save());
}

void PlayerData::ClearDailyMission() {
    using namespace std::chrono;
    DailyMissionData& missions = GetDailyMissionData();
    const std::int64_t today = TimerSvc::GetTodayMillisecond();
    const auto dayOf = [](std::int64_t stamp) { return floor<days>(LocalTime(milliseconds(stamp))); };
    if (!CalcUtility::IsWeek(dayOf(missions.dailyMissionTime), dayOf(today))) ClearWeeklyMission();
    missions.dailyMissionTime = today;
    missions.dailyMissionStructs.clear();
    missions.dailyVideoCount = missions.dailyScore = missions.dailyLivenessRewardRecord = 0;
}

void PlayerData::ClearWeeklyMission() {
    data.dailyMission.weekMissionStructs.clear();
    data.dailyMission.weekLivenessRewardRecord = data.dailyMission.weekScore = 0;
}

DailyMissionData& PlayerData::GetDailyMissionData() {
    Init();
    return data.dailyMission;
}
