#pragma once

#include <chrono>
#include <cstdint>
#include <vector>

#include "data/save/MissionRecords.h"

struct AFKGains;

/// What the player earns while away: gold and experience every ten minutes, and a random pack every hour.
class AFKCalcBonus final {
public:
    static constexpr int FunctionId = 214;
    static constexpr std::chrono::minutes MINUTE_BONUS_INTERVAL{10};
    static constexpr std::chrono::hours UPPER_LIMIT_HOURS{16};
    static constexpr std::int64_t QUICK_BONUS_COUNT = 36;
    static constexpr std::int64_t RANDOM_BONUS_GEN_INTERVAL = 6;

    /// The time begins to count, unless it does already.
    static void Launch();
    /// Since the last collection, up to the limit; none while the clock stands before it.
    static std::chrono::milliseconds GetAFKTime();
    static bool IsFull() { return GetAFKTime() >= UPPER_LIMIT_HOURS; }
    static std::int64_t GetBonusCount() { return GetAFKTime() / MINUTE_BONUS_INTERVAL; }
    /// The gains of the player's chapter.
    static const AFKGains& GetRewardDataModel();

    /// Gathers the bonuses that have become due into the save; false when there were none.
    static bool AccumulateAFKReward();
    static void CalcBonus(std::int64_t count, RewardMap& rewards);
    static void CalcRandomPackBonus(std::int64_t count, RewardMap& rewards);
    static void MergeRewardList(const std::vector<int>& types, const std::vector<int>& keys,
                                const std::vector<int>& values, RewardMap& rewards);
    /// The gold of its packs is kept apart, so that the gold under key 0 tells the tier.
    static void GenerateQuickAFKBonus(RewardMap& rewards);
};
