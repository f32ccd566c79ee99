#include "services/ads/AdsLog.h"

#include "data/save/PlayerData.h"
#include "services/ads/AdsLogDataMgr.h"
#include "services/facade/SocialManager.h"

namespace {

/// Gives the names of the bands whose threshold passes the test. Thresholds after the fifth have no name.
template <class Test>
std::vector<std::string> BandsWhere(const std::vector<int>& thresholds, Test passes) {
    std::vector<std::string> bands;
    for (std::size_t i = 0; i < thresholds.size() && i < AdsLog::Bands.size(); ++i) {
        if (passes(thresholds[i])) bands.emplace_back(AdsLog::Bands[i]);
    }
    return bands;
}

std::vector<std::string> BandsReachedBy(double value, const std::vector<int>& thresholds) {
    return BandsWhere(thresholds, [value](int threshold) { return value >= threshold; });
}

std::vector<std::string> BandsAtCount(int count, const std::vector<int>& milestones) {
    return BandsWhere(milestones, [count](int milestone) { return count == milestone; });
}

void SendMilestone(const std::string& name) {
    SocialManager::Instance().LogEventAdjust("Ads_" + name);
}

}  // namespace

void AdsLog::logRewardCount() {
    Ads_LogEventData& counted = AdsLogDataMgr::Ads_data();
    const int count = ++counted.rewardCount;
    for (const std::string& often : BandsAtCount(count, country.Ads_RewardNum)) {
        SendMilestone(often + "Reward");
        for (const std::string& worth : BandsReachedBy(counted.region_ecpm / count, country.Ads_RegionXEcpm))
            SendMilestone("E" + worth + "R" + often);
    }
}

void AdsLog::logEcpm(double ecpm) {
    AdsLogDataMgr::Ads_data().region_ecpm += ecpm;
    for (const std::string& worth : BandsReachedBy(ecpm, country.Ads_RegionXEcpm))
        SendMilestone(worth + "Ecpm");
}

void AdsLog::logPayCost(double price) {
    AdsLogDataMgr::Ads_data().pay_cost += price;
    for (const std::string& worth : BandsReachedBy(price, country.Ads_PayXCost))
        SendMilestone(worth + "Cost");
}

void AdsLog::logPayCounts() {
    Ads_LogEventData& counted = AdsLogDataMgr::Ads_data();
    const int count = ++counted.payCount;
    for (const std::string& often : BandsAtCount(count, country.Ads_PayNum)) {
        SendMilestone(often + "Pay");
        for (const std::string& worth : BandsReachedBy(counted.pay_cost / count, country.Ads_PayXCost))
            SendMilestone("P" + often + "C" + worth);
    }
}
