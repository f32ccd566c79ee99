#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "data/tables/TBDataManager.h"

/// Checks that each currency and each trap card can be had without money and can be used for something. A row
/// of `RewardSheet` only counts when something draws from it.
class CurrencyChecker {
public:
    explicit CurrencyChecker(const TBDataManager& tables) : tables(tables) {}

    /// Gives one line for each fault, in the same form as `CheckTables`.
    std::vector<std::string> Check();

private:
    void CollectFromBattles();
    void CollectFromMissions();
    void CollectFromEvents();
    void CollectFromShops();
    void Add(const ShowRewardData& reward);
    void AddAll(const std::vector<ShowRewardData>& rewards);
    template <class Row>
    void AddListsOf(const Row& row);
    void AddDraw(int rewardRow);

    void CheckCurrencies();
    void CheckKeys();
    void CheckBlueprints();
    void CheckCards();
    void CheckVitality();
    void Judge(const std::string& name, bool isGiven, bool isUsed);
    /// Sums what all rows together give, counting each row once.
    std::int64_t AmountGiven(ShowRewardType type, int key = 0) const;

    const TBDataManager& tables;
    std::map<std::pair<ShowRewardType, int>, std::int64_t> given;  // by type and key
    std::vector<std::string> faults;
};
