#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "data/tables/TBDataManager.h"

/// Whether each currency, and each trap's card, can be had without money and is good for something. A row of
/// `RewardSheet` counts only where something draws from it.
class CurrencyChecker {
public:
    explicit CurrencyChecker(const TBDataManager& tables) : tables(tables) {}

    /// One line a fault, as `CheckTables` gives them.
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
    /// By all rows together, each counted once.
    std::int64_t AmountGiven(ShowRewardType type, int key = 0) const;

    const TBDataManager& tables;
    std::map<std::pair<ShowRewardType, int>, std::int64_t> given;  // by type and key
    std::vector<std::string> faults;
};
