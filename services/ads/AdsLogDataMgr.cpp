#include "services/ads/AdsLogDataMgr.h"

#include <cctype>
#include <cmath>

#include "core/remote/RemoteSettings.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "services/ads/AdsLog.h"
#include "services/facade/SocialManager.h"
#include "services/platform/Platform.h"

namespace {

IAPLogEventData& Progress() {
    return PlayerData::Instance().data.IAP_LogEventData;
}

const Ads_RemoteData& RemoteMilestones() {
    static const Ads_RemoteData none;
    return RemoteConfig() ? RemoteConfig()->ads_remote_data : none;
}

/// Gives the thresholds of the player's country; when it is listed twice, the last entry counts.
std::vector<int> ThresholdsHere(const std::vector<Ads_CountryValues>& countries) {
    const std::string here = AdsLogDataMgr::GetCountryCode();
    std::vector<int> thresholds{5, 10, 20, 35, 50};
    for (const Ads_CountryValues& entry : countries) {
        if (entry.country == here)
            thresholds = {entry.vlow, entry.low, entry.normal, entry.high, entry.vhigh};
    }
    return thresholds;
}

/// Gives the milestones that `value` has reached for the first time, and notes them in `told`.
std::vector<int> TakeNewMilestones(const std::vector<int>& milestones, std::int64_t value,
                                   OrderedMap<int, int>& told) {
    std::vector<int> reached;
    for (const int milestone : milestones) {
        if (value < milestone || told.Has(milestone)) continue;
        told[milestone] = 1;
        reached.push_back(milestone);
    }
    return reached;
}

void Ads_LvArrLog(const std::string& name) {
    for (const char* band : AdsLog::Bands)
        SocialManager::Instance().LogEvent("Ads_" + (band + name));
}

void Ads_LvArr_LvArrLog(const std::string& first, const std::string& second) {
    for (const char* outer : AdsLog::Bands) {
        for (const char* inner : AdsLog::Bands)
            SocialManager::Instance().LogEvent("Ads_" + first + outer + second + inner);
    }
}

}  // namespace

void AdsLogDataMgr::Init() {
    const Ads_RemoteData& remote = RemoteMilestones();
    LoginDayByFirst();
    SocialManager::Instance().OnRemoteConfigGet({ThresholdsHere(remote.Ads_RegionXEcpm), remote.Ads_RewardNum,
                                                 ThresholdsHere(remote.Ads_PayXCost), remote.Ads_PayNum});
}

void AdsLogDataMgr::LoginDayByFirst() {
    PlayerData::Instance().Save();
    if (!TimerSvc::CheckServerTime()) return;
    IAPLogEventData& progress = Progress();
    if (progress.firstTime <= 9'999'999) progress.firstTime = Truncate64(TimerSvc::serverTime);
    constexpr double day = TimerSvc::DayMilliseconds;
    const double firstMidnight = std::floor(static_cast<double>(progress.firstTime) / day) * day;
    progress.loginDay = Truncate64(std::abs(TimerSvc::serverTime - firstMidnight) / day) + 1;
    for (const int days :
         TakeNewMilestones(RemoteMilestones().Ads_Retention, progress.loginDay, progress.loginLogs))
        SocialManager::Instance().LogEventAdjust("Ads_Retention" + std::to_string(days));
}

void AdsLogDataMgr::CaclGameTime() {
    IAPLogEventData& progress = Progress();
    for (const int minutes :
         TakeNewMilestones(RemoteMilestones().Ads_GameTime, progress.gameTime / 60, progress.logGameTimes)) {
        SocialManager::Instance().LogEvent("Ads_GameTime" + std::to_string(minutes));
        PlayerData::Instance().Save();
    }
}

void AdsLogDataMgr::AddGamePassLevel() {
    IAPLogEventData& progress = Progress();
    for (const int levels :
         TakeNewMilestones(RemoteMilestones().Ads_Level, ++progress.passlevel, progress.logGameLevels))
        SocialManager::Instance().LogEventAdjust("Ads_GameLevel" + std::to_string(levels));
    PlayerData::Instance().Save();
}

void AdsLogDataMgr::Ads_AllAdsLogEvent() {
    const auto sendEach = [](const char* name, const std::vector<int>& milestones) {
        for (const int milestone : milestones)
            SocialManager::Instance().LogEvent(name + std::to_string(milestone));
    };
    sendEach("Ads_Retention", RemoteMilestones().Ads_Retention);
    sendEach("Ads_GameTime", RemoteMilestones().Ads_GameTime);
    sendEach("Ads_GameLevel", RemoteMilestones().Ads_Level);
    Ads_LvArrLog("Reward");
    Ads_LvArrLog("Ecpm");
    Ads_LvArr_LvArrLog("E", "R");
    Ads_LvArrLog("Pay");
    Ads_LvArrLog("Cost");
    Ads_LvArr_LvArrLog("P", "C");
}

std::string AdsLogDataMgr::GetCountryCode() {
    std::string code = Platform::Instance().device->Region();
    for (char& letter : code)
        letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return code;
}

Ads_LogEventData& AdsLogDataMgr::Ads_data() {
    return Progress().ads_LogEventData;
}
