/*
 * Draws a position by laying the weights end to end and finding the one that a random number below
 * their total falls into.
 */
#include "data/formulas/RandomUtility.h"

#include <cstdint>
#include <numeric>
#include <string>

#include "engine/base/Log.h"

int RandomUtility::CalculateWeight(const std::vector<int>& weights) {
    // Summed in 64 bits, since several large weights could overflow an int.
    const std::int64_t total = std::accumulate(weights.begin(), weights.end(), std::int64_t{0});
    if (total > 0) {
        std::int64_t left =
            static_cast<std::int64_t>(GameRandom().Next() % static_cast<std::uint64_t>(total));
        // With weights 2, 0, 3 and a draw of 3, the first weight leaves 1, the second takes
        // nothing, and 1 < 3 gives position 2.
        for (std::size_t i = 0; i < weights.size(); ++i) {
            if (left < weights[i]) return static_cast<int>(i);
            left -= weights[i];
        }
    }
    LogError("计算权重出错" + std::to_string(total));
    return 0;
}
