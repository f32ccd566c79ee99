#include "battle/modes/endless/WishingPoolCalc.h"

#include <algorithm>

#include "data/formulas/CalcUtility.h"
#include "data/formulas/RandomUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"

namespace {

constexpr std::size_t PacksOffered = 3;

const std::vector<WishingPool>& PoolRows() {
    return DataManager::Instance().GetRowDataList<WishingPool>();
}

int CountWithin(const std::vector<int>& bounds) {
    return bounds.empty() ? 1 : GameRandom().Range(bounds.front(), bounds.back() + 1);
}

CardPack FirstPackOf(TrapType trap) {
    const auto grade =
        static_cast<std::size_t>(DataManager::Instance().GetTrapSheetByType(trap)->cardQuality);
    return {trap, grade < PoolRows().size() ? CountWithin(PoolRows()[grade].existRC) : 1};
}

/// Returns one of the owned traps; any trap of that sort when the player owns none.
TrapType AnyTrapOf(std::vector<TrapType> owned, bool isForFloor) {
    std::erase(owned, TrapType::Barricade);
    if (!owned.empty()) return RandomUtility::AnyOf(owned);
    const DataManager& tables = DataManager::Instance();
    for (const TrapSheet& row : tables.GetRowDataList<TrapSheet>()) {
        const auto build = static_cast<BuildType>(row.buildType);
        const TrapType trap = tables.GetTrapTypeBySheet(row);
        if ((build == BuildType::Floor || build == BuildType::FloorAllDir) == isForFloor &&
            trap != TrapType::Barricade)
            owned.push_back(trap);
    }
    return RandomUtility::AnyOf(owned);
}

CardPack PackOf(const WishingPool& row, bool isOwned) {
    const TrapType trap = PlayerData::Instance().GetRandomGradeCard(isOwned ? 1 : 0, row.grade);
    return {trap, CountWithin(isOwned ? row.existRC : row.inexistenceRC)};
}

}  // namespace

std::vector<CardPack> WishingPoolCalc::GetFirstRandomCard() {
    std::vector<TrapType> wallTraps, floorTraps;
    CalcUtility::GetPlayerWallTrap(wallTraps);
    CalcUtility::GetPlayerFloorTrap(floorTraps);
    std::vector<CardPack> packs = {FirstPackOf(TrapType::Barricade)};
    packs.push_back(FirstPackOf(AnyTrapOf(wallTraps, false)));
    packs.push_back(FirstPackOf(AnyTrapOf(floorTraps, true)));
    return packs;
}

std::vector<CardPack> WishingPoolCalc::GetRandomCard() {
    bool isRInexistence = false;
    const auto weight = [&isRInexistence](const WishingPool& row) {
        return PlayerData::Instance().GetAnalyticalCount(row.grade) > 0 || !isRInexistence ? row.existWeight
                                                                                           : 0;
    };
    const auto weightOutside = [](const WishingPool& row) {
        return row.grade < 0 ? 0 : row.inexistenceWeight;
    };
    std::vector<CardPack> packs;
    while (packs.size() < PacksOffered) {
        const WishingPool* row = RandomUtility::ByWeight(PoolRows(), weight);
        const bool isOutside = row && row->grade < 0;
        if (isOutside) row = RandomUtility::ByWeight(PoolRows(), weightOutside);
        if (!row) break;
        isRInexistence |= isOutside;
        packs.push_back(PackOf(*row, !isOutside));
    }
    return packs;
}
