#pragma once

#include <string>
#include <vector>

#include "data/rewards/ShowRewardType.h"
#include "data/tables/TBDataManager.h"

/// Whether chests, packs and offers give what they promise, by the rules that draw and sell them.
class OfferChecker {
public:
    explicit OfferChecker(const TBDataManager& tables) : tables(tables) {}

    /// One line a fault, as `CheckTables` gives them.
    std::vector<std::string> Check();

private:
    struct Reward {
        std::string_view sheet;
        int row;
        ShowRewardType type;
        int key;
    };

    void CollectRewards();
    void CheckDrawCounts();
    void CheckRandomCards();
    void CheckEpicPool();
    void CheckDailyOffers();
    void CheckPacks();
    void CheckPrices();
    void CheckRechargeDays();
    void CheckPromises();
    void CheckPortalTalents();

    /// The level that a player has surely won before this reward can come; 0 for none.
    int ProgressBefore(const Reward& reward) const;
    /// Those of the rows that a chest of the shop draws from.
    std::vector<Reward> RewardsOfChest(int shopRow) const;
    void Report(std::string_view sheet, int row, std::string_view column, const std::string& problem);

    const TBDataManager& tables;
    std::vector<Reward> rewards;  // of all sheets
    std::vector<std::string> faults;
};
