#include "battle/map/waves/Map.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "data/formulas/RandomUtility.h"
#include "data/tables/DataManager.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"

namespace {

constexpr int MostAttempts = 10000;  // tiers may hold fewer kinds than are wanted

/// Returns how likely a tier is at a difficulty; each has its best time.
int WeightOf(std::size_t tier, float df) {
    switch (tier) {
        case 0:
            return std::max(RoundHalfEven(300.0f / (df + 3.0f) - df), 0);
        case 1:
            return std::max(RoundHalfEven(200.0f / (std::abs(4.0f - df) + 4.0f)), 1);
        case 2:
            return std::max(RoundHalfEven(200.0f / (std::abs(8.0f - df) + 3.0f)), 1);
        default:
            return std::max(RoundHalfEven(100.0f / (std::abs(15.0f - df) + 3.0f)), 1);
    }
}

class UnitPoolDraw {
public:
    UnitPoolDraw(float df, std::uint32_t seed, const std::vector<std::vector<int>>& settings,
                 const std::vector<float>& dfs)
        : df(df), random(seed), settings(settings), dfs(dfs) {}

    std::vector<int> Draw() {
        if (settings.empty()) return {};
        DrawRegular();
        DrawExtra();
        return chosen;
    }

private:
    bool IsOpen(std::size_t tier) const { return tier == 0 || (tier <= dfs.size() && df >= dfs[tier - 1]); }

    void DrawRegular() {
        const std::size_t tiers = settings.size() - 1;
        int wanted = random.Range(4, 12);
        int available = 0;
        for (std::size_t tier = 0; tier < tiers && IsOpen(tier); ++tier)
            available += static_cast<int>(settings[tier].size());
        wanted = std::min(wanted, available);

        std::vector<int> sums;
        for (std::size_t tier = 0; tier < tiers; ++tier)
            sums.push_back((sums.empty() ? 0 : sums.back()) + WeightOf(tier, df));
        for (int attempt = 0; attempt < MostAttempts && wanted > 0; ++attempt) {
            const int drawn = random.Range(0, sums.back() + 1);
            for (std::size_t tier = 0; tier < tiers; ++tier) {
                if (drawn >= sums[tier] || !IsOpen(tier)) continue;
                if (Choose(settings[tier])) --wanted;
                break;
            }
        }
    }

    void DrawExtra() {
        const std::vector<int>& extra = settings.back();
        int wanted = df < 2.0f ? 1 : RoundHalfEven(random.Range(0.0f, 0.6f * df)) + 1;
        wanted = std::min(wanted, static_cast<int>(extra.size()));
        for (int attempt = 0; attempt < MostAttempts && wanted > 0; ++attempt) {
            if (Choose(extra)) --wanted;
        }
    }

    /// Draws one of the units. Returns false when it was chosen before.
    bool Choose(const std::vector<int>& ids) {
        if (ids.empty()) return false;
        const int id = RandomUtility::AnyOf(ids, random);
        if (std::ranges::find(chosen, id) != chosen.end()) return false;
        chosen.push_back(id);
        return true;
    }

    float df;
    Random random;
    const std::vector<std::vector<int>>& settings;
    const std::vector<float>& dfs;
    std::vector<int> chosen;
};

}  // namespace

std::vector<UnitType> Map::GenerateAllowedUnitTypesBySettings(float df, std::uint32_t randomSeed,
                                                              const std::vector<std::vector<int>>& settings,
                                                              const std::vector<float>& dfs) {
    std::vector<UnitType> types;
    for (const int id : UnitPoolDraw(df, randomSeed, settings, dfs).Draw())
        types.push_back(DataManager::Instance().GetUnitTypeById(id));
    return types;
}
