#pragma once

#include <functional>
#include <vector>

#include "data/rewards/ShowRewardData.h"

/// What has come of a deal. By now it is in the save; windows only show it.
struct Receipt {
    bool isDone = false;
    /// As granted: random ones know what they have turned out to be.
    std::vector<ShowRewardData> rewards;

    explicit operator bool() const { return isDone; }
    /// In the rewards-received window; nothing for a deal that was refused or gave nothing.
    void Show() const;
};

/// The one way in which value moves: draws, merges, purchases, packs, gifts and claims. Each step may be left
/// out. They run in this order and end in one write of the save, so a kill at any moment neither loses nor
/// doubles anything.
///     const Receipt receipt = Settle({.source = DTLogEvent::common_source::chest,
///                                     .check = [&] { return !record.isClaimed; },
///                                     .draw = [&] { return Tools::GetChestRewardByShopSheetId(chest); },
///                                     .mark = [&] { record.isClaimed = true; }});
struct Deal {
    DTLogEvent::Source source = DTLogEvent::common_source::none;
    /// False refuses the deal. Changes nothing.
    std::function<bool()> check = {};
    /// What is certain.
    std::vector<ShowRewardData> rewards = {};
    /// What is drawn, behind those. Changes nothing.
    std::function<std::vector<ShowRewardData>()> draw = {};
    /// Takes the price. False refuses the deal, and then nothing may have been taken.
    std::function<bool()> charge = {};
    /// Notes that it was claimed or bought, and makes the changes that are no rewards: a level, a merge.
    std::function<void()> mark = {};
    /// What follows from the granted rewards and belongs into the same save: progress of missions, power.
    std::function<void()> afterGrant = {};
    bool hasCloudCopy = false;
};

/// A deal that is settled within another becomes part of it.
Receipt Settle(const Deal& deal);
/// Meanwhile the record is not whole, and is not written.
bool IsDealUnderWay();
