#pragma once

#include <functional>
#include <vector>

#include "data/rewards/ShowRewardData.h"

/// The result of a deal. It is already in the save; windows only show it.
struct Receipt {
    bool isDone = false;
    /// The rewards as they were granted; random ones hold what was drawn for them.
    std::vector<ShowRewardData> rewards;

    explicit operator bool() const { return isDone; }
    /// Opens the window of received rewards; does nothing when the deal was refused or gave nothing.
    void Show() const;
};

/// The one way in which value moves: draws, merges, purchases, packs, gifts and claims. Each step may be left
/// out. They run in this order and end in one write of the save, so the player neither loses nor doubles
/// anything when the game is killed.
///     const Receipt receipt = Settle({.source = DTLogEvent::common_source::chest,
///                                     .check = [&] { return !record.isClaimed; },
///                                     .draw = [&] { return Tools::GetChestRewardByShopSheetId(chest); },
///                                     .mark = [&] { record.isClaimed = true; }});
struct Deal {
    DTLogEvent::Source source = DTLogEvent::common_source::none;
    /// Returns false to refuse the deal. It must not change anything.
    std::function<bool()> check = {};
    /// The rewards that are certain.
    std::vector<ShowRewardData> rewards = {};
    /// Draws the random rewards, which come after the certain ones. It must not change anything.
    std::function<std::vector<ShowRewardData>()> draw = {};
    /// Takes the price. Returns false to refuse the deal, and must then have taken nothing.
    std::function<bool()> charge = {};
    /// Notes that the deal was claimed or bought, and makes changes that are no rewards, such as a new level
    /// or a merge.
    std::function<void()> mark = {};
    /// Does what follows from the granted rewards and belongs into the same save, such as the progress of
    /// missions.
    std::function<void()> afterGrant = {};
    bool hasCloudCopy = false;
};

/// Carries out the deal. One that is settled within another becomes part of it.
Receipt Settle(const Deal& deal);
/// Is true while a deal runs. The player's record is incomplete then, and must not be written.
bool IsDealUnderWay();
