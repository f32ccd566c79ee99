#pragma once

#include <chrono>
#include <cstdint>
#include <vector>

#include "data/save/MissionRecords.h"

struct AFKGains;

/// Calculates what the player earns while away: gold and experience every ten minutes, a random pack every
/// hour.
class AFKCalcBonus final {
public:
    static constexpr std::chrono::minutes MINUTE_BONUS_INTERVAL{10};
    static constexpr std::chrono::hours UPPER_LIMIT_HOURS{16};
    static constexpr std::int64_t QUICK_BONUS_COUNT = 36;
    static constexpr std::int64_t RANDOM_BONUS_GEN_INTERVAL = 6;

    /// Starts the time, unless it is already running.
    static void Launch();
    /// The time since the last collection, up to the limit. 0 while the server's time is unknown.
    static std::chrono::milliseconds GetAFKTime();
    static bool IsFull() { return GetAFKTime() >= UPPER_LIMIT_HOURS; }
    static std::int64_t GetBonusCount() { return GetAFKTime() / MINUTE_BONUS_INTERVAL; }
    /// The table's row for the chapter that the player has reached.
    static const AFKGains& GetRewardDataModel();

    /// Adds the bonuses that have become due to the save. False when there were none.
    static bool AccumulateAFKReward();
    static void CalcBonus(std::int64_t count, RewardMap& rewards);
    static void CalcRandomPackBonus(std::int64_t count, RewardMap& rewards);
    static void MergeRewardList(const std::vector<int>& types, const std::vector<int>& keys,
                                const std::vector<int>& values, RewardMap& rewards);
    /// Fills `rewards` with six hours of bonuses. The gold under key 0 is only that of the chapter's tier, by
    /// which an old offer is recognised. The gold of random packs has another key.
    static void GenerateQuickAFKBonus(RewardMap& rewards);
};
