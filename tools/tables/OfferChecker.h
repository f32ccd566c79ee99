#pragma once

#include <string>
#include <vector>

#include "data/rewards/ShowRewardType.h"
#include "data/tables/TBDataManager.h"

/// Checks that chests, packs and offers give what they promise.
class OfferChecker {
public:
    explicit OfferChecker(const TBDataManager& tables) : tables(tables) {}

    /// Gives one line for each fault, in the same form as `CheckTables`.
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
    void CheckSeals();
    void CheckPrices();
    void CheckGemPacks();
    void CheckRechargeDays();
    void CheckPromises();
    void CheckPortalTalents();

    /// Gives the rewards from the rows that a chest of the shop draws from.
    std::vector<Reward> RewardsOfChest(int shopRow) const;
    void Report(std::string_view sheet, int row, std::string_view column, const std::string& problem);

    const TBDataManager& tables;
    std::vector<Reward> rewards;  // rewards of all sheets
    std::vector<std::string> faults;
};
