#include <algorithm>
#include <cmath>

#include "battle/map/MapConstants.h"
#include "battle/map/waves/SpawnManager.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"

// How a generated wave spends its worth on units: a group for each route, fillers when that is little, at
// times an elite group; then all of them are laid out in time.

/// Where in the level a wave stands.
struct SpawnManager::Stage {
    int wave;
    float df;
    float place;  // in the pool: from 0, weak, to the number of kinds - 1, strong
    const Pool& pool;
};

namespace {

constexpr int MostTypesInGroup = 3;
constexpr int MostUnitsOfMixedGroup = 30;
constexpr int StrongestTier = 5;  // exclusive

int DivideOrZero(int amount, int by) {
    return by == 0 ? 0 : amount / by;
}

/// Returns the route with the largest share first, then the others in their order.
std::vector<int> RouteOrder(const std::vector<int>& shares) {
    const int first = static_cast<int>(std::ranges::max_element(shares) - shares.begin());
    std::vector<int> order = {first};
    for (int route = 0; route < static_cast<int>(shares.size()); ++route) {
        if (route != first) order.push_back(route);
    }
    std::erase_if(order, [&](int route) { return shares[static_cast<std::size_t>(route)] == 0; });
    return order;
}

SpawnData generateSpawnGroup(UnitType type, int count, float interval, const std::vector<int>& routes) {
    SpawnData group;
    group.Type = type;
    group.Interval = interval;
    group.Routes = routes;
    group.Count = count / static_cast<int>(routes.size());
    return group;
}

/// Speeds up a group that would take longer than `TimePerWave`.
void Compress(SpawnData& group) {
    const float types = static_cast<float>(group.Types.size());
    const float length = (group.TypeInterval * types + group.Interval) * static_cast<float>(group.Count);
    if (length <= MapConstants::TimePerWave) return;
    const float faster = length / MapConstants::TimePerWave;
    group.Interval /= faster;
    group.TypeInterval /= faster;
}

/// Turns the groups into plain entries, one for each unit, with the seconds since the one before.
std::vector<SpawnData> LayOut(const std::vector<SpawnData>& groups) {
    constexpr int mostRounds = 1000;  // the settings may ask for any number
    std::vector<SpawnData> units;
    const auto add = [&](UnitType type, const SpawnData& group, float time) {
        for (const int route : group.Routes) {
            SpawnData& unit = units.emplace_back();
            unit.Interval = time;
            unit.Type = type;
            unit.Route = route;
        }
    };
    float start = 0.0f;
    for (const SpawnData& group : groups) {
        start += group.TimeOffset;
        float time = start;
        for (int round = 0; round < std::clamp(group.Count, 1, mostRounds); ++round) {
            if (round > 0) time += group.Interval;
            if (group.Types.empty()) add(group.Type, group, time);
            for (const UnitType type : group.Types) {
                add(type, group, time);
                time += group.TypeInterval;
            }
        }
    }
    std::ranges::stable_sort(units, {}, &SpawnData::Interval);
    float previous = 0.0f;
    for (SpawnData& unit : units) {
        const float time = unit.Interval;
        unit.Interval = time - previous;
        previous = time;
    }
    return units;
}

}  // namespace

std::vector<SpawnData> SpawnManager::generateWave(int waveNumber, int finalWaveNumber, float df, int xpValue,
                                                  std::vector<int> spawnPercentagePerRoute,
                                                  const Pool& allowedUnitTypes) {
    if (allowedUnitTypes.empty()) return {};
    if (spawnPercentagePerRoute.empty()) spawnPercentagePerRoute = {100};
    const float progress =
        static_cast<float>(waveNumber - 1) / static_cast<float>(std::max(finalWaveNumber - 1, 1));
    const float last = std::max(static_cast<float>(allowedUnitTypes.size()) - 1.0f, 1.0f);
    const Stage stage = {waveNumber, df, progress * last, allowedUnitTypes};

    Spawns groups;
    float firstLength = 0.0f;
    for (const int route : RouteOrder(spawnPercentagePerRoute)) {
        const float share = static_cast<float>(spawnPercentagePerRoute[static_cast<std::size_t>(route)]);
        const float offset = randomGenerator.Range(0.0f, firstLength);
        SpawnData group =
            ComposeGroup(stage, RoundHalfEven(share / 100.0f * static_cast<float>(xpValue)), route);
        group.TimeOffset = offset;
        if (firstLength == 0.0f) {
            firstLength = (group.TypeInterval * static_cast<float>(group.Types.size()) + group.Interval) *
                          static_cast<float>(group.Count);
        }
        groups.push_back(std::move(group));
    }
    if (groups.empty()) return {};
    AddFillers(groups, stage);
    AddElite(groups, stage);
    return LayOut(groups);
}

SpawnData SpawnManager::ComposeGroup(const Stage& stage, int xpValue, int route) {
    const float wave = static_cast<float>(stage.wave);
    const float many = randomGenerator.Value() * 0.9f;
    const float more = wave * (randomGenerator.Value() * 0.6f - 0.1f) * 0.1f;
    const int typeCount = std::min(std::clamp(RoundHalfEven(many + 1.0f + more), 1, MostTypesInGroup),
                                   static_cast<int>(stage.pool.size()));
    SpawnData group;
    int roundCost = 0;
    for (int i = 0; i < typeCount; ++i) {
        group.Types.push_back(DrawType(stage));
        roundCost += CostOf(group.Types.back());
    }
    group.Routes = {route};
    const float costASecond = 10.0f * stage.df * (0.2f * wave + 1.0f);
    group.Interval = costASecond > 0.0f ? static_cast<float>(roundCost) / costASecond : 0.0f;
    group.TypeInterval = (randomGenerator.Value() * 0.2f + 0.1f) / (0.5f * wave + 1.0f + 0.1f * wave * wave);
    group.Count = std::max(DivideOrZero(xpValue, roundCost), 1);
    if (group.Count * typeCount > MostUnitsOfMixedGroup) {
        const UnitType strong = GetRandomHighestTierUnitType(stage.pool);
        if (strong != UnitType::Count) {
            group.Types = {strong};
            group.Count = std::max(DivideOrZero(xpValue, CostOf(strong)), 1);
        }
    }
    if (group.Count >= 30) group.Count = group.Count / 5 * 5 + 5;
    Compress(group);
    return group;
}

/// Draws a kind of unit. Weak kinds stand first in the pool and come early in the level.
UnitType SpawnManager::DrawType(const Stage& stage) {
    Pool bag;
    int place = 0;
    for (const UnitType type : stage.pool) {
        if (IsElite(type)) continue;
        const float distance = std::abs(stage.place - static_cast<float>(place++));
        bag.insert(bag.end(), static_cast<std::size_t>(RoundHalfEven(10.0f / (distance + 1.0f))), type);
    }
    if (bag.empty()) return RandomUtility::AnyOf(stage.pool, randomGenerator);
    // The last one in the bag is never drawn; levels were tuned with that.
    return bag[static_cast<std::size_t>(randomGenerator.Range(0, static_cast<int>(bag.size()) - 1))];
}

void SpawnManager::AddFillers(Spawns& groups, const Stage& stage) {
    const SpawnData& main = groups.front();
    const int mainCount = main.Count * static_cast<int>(main.Types.size());
    const AllowedUnitMinMax& early = allowedUnitSetting.UnitTypeMin;
    const AllowedUnitMinMax& late = allowedUnitSetting.UnitTypeMax;
    if (static_cast<float>(stage.wave) < early.WavaDF) AddFiller(groups, early, mainCount);
    if (late.WavaDF < stage.df) AddFiller(groups, late, mainCount);
}

void SpawnManager::AddFiller(Spawns& groups, const AllowedUnitMinMax& filler, int mainCount) {
    if (mainCount >= filler.NumLimit) return;
    const int count =
        filler.IsFill ? filler.NumLimit - mainCount : randomGenerator.Range(filler.NumMin, filler.NumMax);
    groups.push_back(
        generateSpawnGroup(DataManager::Instance().GetUnitTypeById(filler.Id), count, 1.0f, {0}));
    groups.back().TimeOffset = 0.0f;
}

void SpawnManager::AddElite(Spawns& groups, const Stage& stage) {
    for (const AllowedElitistUnit& elite : allowedUnitSetting.allowedElitistUnit) {
        const UnitType type = DataManager::Instance().GetUnitTypeById(elite.Id);
        const bool isIn = std::ranges::find(stage.pool, type) != stage.pool.end();
        if (!isIn || elite.WavaDF > static_cast<float>(stage.wave)) continue;
        if (elite.Probability <= randomGenerator.Range(0.0f, 100.0f)) continue;
        const int count = randomGenerator.Range(elite.NumMin, elite.NumMax);
        groups.push_back(generateSpawnGroup(type, count, 1.0f, {0}));
        groups.back().TimeOffset = 0.0f;
        return;
    }
}

bool SpawnManager::IsElite(UnitType type) const {
    return std::ranges::any_of(allowedUnitSetting.allowedElitistUnit,
                               [type](const AllowedElitistUnit& elite) {
                                   return DataManager::Instance().GetUnitTypeById(elite.Id) == type;
                               });
}

int SpawnManager::CostOf(UnitType type) const {
    const UnitSheet* row = DataManager::Instance().GetUnitSheetByType(type);
    return row ? CalcDifficultyFactorModifiedExperience(row->EXP) : 0;
}

int SpawnManager::CalcDifficultyFactorModifiedExperience(std::int64_t value) const {
    const float df = difficultyFactor;
    const float growth = ((df - 1.0f) * 0.05f + (df * df - 1.0f) * 0.04f) * 5.0f + 1.0f;
    return RoundHalfEven(static_cast<float>(value) * growth);
}

/// Returns one of the strongest kinds, without bosses; `Count` when there is none.
UnitType SpawnManager::GetRandomHighestTierUnitType(const Pool& unitTypes) {
    const auto tierOf = [](UnitType type) {
        const UnitSheet* row = DataManager::Instance().GetUnitSheetByType(type);
        return row ? row->Tier : 0;
    };
    int highest = 1;
    for (const UnitType type : unitTypes) {
        if (tierOf(type) < StrongestTier) highest = std::max(highest, tierOf(type));
    }
    Pool strong;
    std::ranges::copy_if(unitTypes, std::back_inserter(strong),
                         [&](UnitType type) { return tierOf(type) == highest; });
    return strong.empty() ? UnitType::Count : RandomUtility::AnyOf(strong, randomGenerator);
}
