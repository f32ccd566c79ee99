#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/Singleton.h"

/// Where the five bands of value begin in the player's country, and at which counts a milestone is reported.
struct Ads_CurrentCountryData {
    std::vector<int> Ads_RegionXEcpm;
    std::vector<int> Ads_RewardNum;
    std::vector<int> Ads_PayXCost;
    std::vector<int> Ads_PayNum;
};

/// Tells the attribution service what a player's ads and purchases are worth. It counts in the save, even
/// before the bands are known.
class AdsLog final : public Singleton<AdsLog> {
public:
    /// From very low to very high.
    static constexpr std::array<const char*, 5> Bands{"vl", "l", "n", "h", "vh"};

    void setParams(const Ads_CurrentCountryData& chosen) { country = chosen; }
    void logRewardCount();
    void logEcpm(double ecpm);
    /// Must be called before `logPayCounts`, whose average includes this price.
    void logPayCost(double price);
    void logPayCounts();

private:
    Ads_CurrentCountryData country;
};
