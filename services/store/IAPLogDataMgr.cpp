#include "services/store/IAPLogDataMgr.h"

#include <numeric>

#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "online/ranking/RankingSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/analytics/IAP_LogEventTimerMgr.h"
#include "services/facade/SocialManager.h"
#include "services/platform/DateText.h"

namespace {

std::string ProgressText(const char* lastLevelWord) {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    return "AccountLevel" + std::to_string(data.level) + "_" + IAPLogDataMgr::GetDifficultyLevelId() + "_" +
           lastLevelWord + std::to_string(data.IAP_LogEventData.lastLevel);
}

std::string PurchaseText(const std::string& label, BP_IAP_PayClickState source) {
    const std::string way = source == BP_IAP_PayClickState::None ? "" : std::string(NameOf(source)) + "_";
    return label + "_" + way + IAPLogDataMgr::GetAccount_Level_LastLevel();
}

void FillPaymentRecord(const std::string& label, BP_IAP_PayClickState source) {
    PaymentTimeRecord& history = PlayerData::Instance().data.paymentTimeRecord;
    history.last_recharge_time = DeviceLocalTime();
    if (++history.paymentCount == 1) history.first_recharge_time = history.last_recharge_time;
    history.paymentinfoList.push_back({history.last_recharge_time, label, static_cast<int>(source)});
}

DICLogEvent::Value DrawsOfChest(int kind) {
    if (const int* draws = PlayerData::Instance().data.chestType_Count.Find(kind)) return *draws;
    return "0";
}

void AppendParameters(EventParameters& to, const EventParameters& more) {
    to.insert(to.end(), more.begin(), more.end());
}

}  // namespace

void IAPLogDataMgr::Init() {
    IAP_LogEventTimerMgr::Instance();
    IAPInit = true;
    DTLogEvent::LogUser_info();
    PlayerData::Instance().data.IAP_LogEventData.online_videoCount = 0;
}

// ---- Events

void IAPLogDataMgr::Accout_CloseLevel_LogEvent(std::string_view eventName, std::string_view value) {
    SocialManager::Instance().LogEvent(eventName, std::string(value) + "_" + GetAccount_Level_CloseLevel());
}

void IAPLogDataMgr::BP_IAP_PayLogEvent5S(std::string_view eventName, const std::string& label,
                                         BP_IAP_PayClickState source) {
    LogEvent5S(eventName, PurchaseText(label, source));
}

void IAPLogDataMgr::BP_IAP_PayLogEvent(std::string_view eventName, const std::string& label,
                                       BP_IAP_PayClickState source) {
    FillPaymentRecord(label, source);
    SocialManager::Instance().LogEvent(eventName, PurchaseText(label, source));
}

void IAPLogDataMgr::BP_IAP_PayLogEvent_DIC(std::string_view eventName, const std::string& label,
                                           BP_IAP_PayClickState source) {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    EventParameters event{{std::string(eventName), label}};
    if (source != BP_IAP_PayClickState::None) event.push_back({"PayClickState", std::string(NameOf(source))});
    event.push_back({"AccountLevel", data.level});
    AppendParameters(event, GetDifficultyLevelId_DIC());
    event.push_back({"LastLevel", data.IAP_LogEventData.lastLevel});
    SocialManager::Instance().LogEvent_DIC(eventName, event);
}

void IAPLogDataMgr::LogEvent5S(std::string_view eventName, const std::string& value) {
    double& until = quietUntil[std::string(eventName) + "_" + value];
    if (Time().now < until) return;
    until = Time().now + 5.0;
    SocialManager::Instance().LogEvent(eventName, value);
}

// ---- The player's progress

std::string IAPLogDataMgr::GetAccount_Level_CloseLevel() {
    return ProgressText("CloseLevel");
}

std::string IAPLogDataMgr::GetAccount_Level_LastLevel() {
    return ProgressText("LastLevel");
}

std::string IAPLogDataMgr::GetDifficultyLevelId() {
    const auto [normal, hard, nightmare] = Instance().LastPassedLevels();
    return "NormalLevel" + std::to_string(normal) + "_HardLevel" + std::to_string(hard) + "_NightmareLevel" +
           std::to_string(nightmare);
}

EventParameters IAPLogDataMgr::GetDifficultyLevelId_DIC() {
    const auto [normal, hard, nightmare] = Instance().LastPassedLevels();
    return {{"normal_li", normal}, {"hard_li", hard}, {"nightmare_li", nightmare}};
}

bool IAPLogDataMgr::IsPassLevelById(int level) {
    const int* stars = PlayerData::Instance().data.missionStar.Find(level);
    return stars && *stars > 0;
}

const std::array<int, 3>& IAPLogDataMgr::LastPassedLevels() {
    const OrderedMap<int, int>& stars = PlayerData::Instance().data.missionStar;
    if (stars == starsSeen) return lastPassed;
    starsSeen = stars;
    lastPassed = {};
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        const auto difficulty = static_cast<std::size_t>(level.LevelDifficulty - 1);
        if (difficulty < lastPassed.size() && IsPassLevelById(level.id)) lastPassed[difficulty] = level.id;
    }
    return lastPassed;
}

EventParameters IAPLogDataMgr::GetCustomAttribute_DIC() {
    constexpr int trapChests = 1, equipmentChests = 2;
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const std::int64_t talentLevels =
        std::accumulate(data.talentStudy.begin(), data.talentStudy.end(), std::int64_t{0});
    EventParameters attributes{{"account_level", data.level}};
    AppendParameters(attributes, GetDifficultyLevelId_DIC());
    AppendParameters(attributes, {{"closeLevel", data.IAP_LogEventData.lastLevel},
                                  {"version_type", GameManager::Instance().abControl == 0 ? "A" : "B"},
                                  {"gold_num", data.gold},
                                  {"gems_num", data.gem},
                                  {"card_num", DTLogEvent::CardLines()},
                                  {"equipmentLotteryCount", DrawsOfChest(equipmentChests)},
                                  {"trapLotteryCount", DrawsOfChest(trapChests)},
                                  {"fightValue", std::to_string(RankingSystem::CombatPower())},
                                  {"talentLvCount", std::to_string(talentLevels)}});
    return attributes;
}
