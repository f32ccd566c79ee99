/*
 * Holds the rules of the growth fund: what the level has reached, which tracks are open and what
 * can be claimed. The save keeps a count of paid rows for each track and a flag for each bought
 * one; the states are worked out from these and the level at each call. ClaimPage raises the
 * counts and GrowthFundOrder::Grant sets the flag, both through Settle, which is also given the
 * badge's update.
 */
#include "meta/events/fund/GrowthFundSystem.h"

#include <algorithm>

#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "data/tables/ShopSheets.h"
#include "meta/events/fund/RedDot_MenuGrowthFund_Root.h"
#include "services/facade/SocialManager.h"

namespace {

/// The columns of a track in the table, and its fields in the save.
struct TrackColumns {
    int GrowthFund::*gold;
    int GrowthFund::*gem;
    // Counts paid rows from the top, so 3 means that rows 0 to 2 are done. It cannot express a
    // gap.
    int GrowthFundPageData::*paidRows;
    bool GrowthFundPageData::*isBought;  // null for the free track
};

const TrackColumns& ColumnsOf(GrowthArgType track) {
    using Row = GrowthFund;
    using Record = GrowthFundPageData;
    // The entries follow the order of GrowthArgType, whose values are taken to start at 1.
    static constexpr auto Columns = std::to_array<TrackColumns>({
        {&Row::reward01_gold, &Row::reward01_gem, &Record::gf1, nullptr},
        {&Row::reward02_gold, &Row::reward02_gem, &Record::gf2, &Record::gf2_pay},
        {&Row::reward03_gold, &Row::reward03_gem, &Record::gf3, &Record::gf3_pay},
    });
    // A value outside the tracks makes at() throw. This includes 0, which wraps round to a huge
    // index.
    return Columns.at(static_cast<std::size_t>(track) - 1);
}

GrowthFundPageData& FundRecord(int page) {
    return PlayerData::Instance().data.growthFundData.growthdata[page];
}

const GrowthPayData* FindFundPage(int page) {
    const auto found = std::ranges::find(GrowthFundSystem::Pages, page, &GrowthPayData::page);
    return found == GrowthFundSystem::Pages.end() ? nullptr : &*found;
}

}  // namespace

void GrowthFundSystem::Init() {
    for (const GrowthPayData& registered : Pages)
        FundRecord(registered.page);
}

std::vector<const GrowthFund*> GrowthFundSystem::GetGrowthSheetByPage(int page) {
    std::vector<const GrowthFund*> rows;
    for (const GrowthFund& row : DataManager::Instance().GetRowDataList<GrowthFund>()) {
        // A page that is not in Pages gives no rows. The position in this result is the row index
        // used by the states and by the paid counts in the save, so reordering the table would
        // change which rows count as claimed.
        if (row.page == page && FindFundPage(page)) rows.push_back(&row);
    }
    return rows;
}

std::vector<ShowRewardData> GrowthFundSystem::GetRewardData(const GrowthFund& row, GrowthArgType track) {
    const int gems = row.*ColumnsOf(track).gem, gold = row.*ColumnsOf(track).gold;
    std::vector<ShowRewardData> rewards;
    // A column of zero adds no entry, so the result can be empty.
    if (gems > 0) rewards.emplace_back(ShowRewardType::Gem, 1, gems);
    if (gold > 0) rewards.emplace_back(ShowRewardType::Gold, 0, gold);
    return rewards;
}

// Gives the index of the last reached row, or -1 for none. This needs rows sorted by user_level:
// with levels 5, 10 and 15, an account at level 12 has reached two rows and gets 1.
int GrowthFundSystem::GetIndexByPage(int page) {
    const auto isReached = [](const GrowthFund* row) {
        return row->user_level <= PlayerData::Instance().data.level;
    };
    return static_cast<int>(std::ranges::count_if(GetGrowthSheetByPage(page), isReached)) - 1;
}

bool GrowthFundSystem::IsOpen(int page, GrowthArgType track) {
    const auto isBought = ColumnsOf(track).isBought;
    return !isBought || FundRecord(page).*isBought;
}

ShowRewardItemState GrowthFundSystem::GetState(int page, int rowIndex, GrowthArgType track) {
    // An unbought track is locked whatever the level. With 3 paid rows and 4 as the last reached
    // index, rows 0 to 2 are Done, 3 and 4 are Claim, and 5 is Lock.
    if (!IsOpen(page, track)) return ShowRewardItemState::Lock;
    if (rowIndex < FundRecord(page).*ColumnsOf(track).paidRows) return ShowRewardItemState::Done;
    return rowIndex <= GetIndexByPage(page) ? ShowRewardItemState::Claim : ShowRewardItemState::Lock;
}

std::optional<int> GrowthFundSystem::FindClaimableRow(int page) {
    const int lastReached = GetIndexByPage(page);
    for (int index = 0; index <= lastReached; ++index) {
        for (const GrowthArgType track : Tracks) {
            if (GetState(page, index, track) == ShowRewardItemState::Claim) return index;
        }
    }
    return std::nullopt;
}

bool GrowthFundSystem::IsClaimReward() {
    return std::ranges::any_of(Pages, IsClaimRewardByPage, &GrowthPayData::page);
}

Receipt GrowthFundSystem::ClaimPage(int page) {
    if (!IsClaimRewardByPage(page)) return {};
    // The loop raises the counts in a copy, so GetState keeps reading the unchanged record until
    // `mark` stores them all at once.
    GrowthFundPageData claimed = FundRecord(page);
    std::vector<ShowRewardData> rewards;
    int index = 0;
    for (const GrowthFund* row : GetGrowthSheetByPage(page)) {
        for (const GrowthArgType track : Tracks) {
            if (GetState(page, index, track) != ShowRewardItemState::Claim) continue;
            // Rows come in ascending order, so the last claimable one leaves the final count:
            // claiming rows 3 and 4 ends at 5.
            claimed.*ColumnsOf(track).paidRows = index + 1;
            if (const auto shown = GetRewardData(*row, track); !shown.empty())
                rewards.push_back(shown.front());
        }
        ++index;
    }
    return Settle({.source = DTLogEvent::gold_get_source::growthFund,
                   .rewards = Tools::FormatRewards(rewards),
                   .mark = [&] { FundRecord(page) = claimed; },
                   .afterGrant = RedDot_MenuGrowthFund_Root::Update});
}

std::optional<PaidOrder> GrowthFundOrder::Find(int page, GrowthArgType track) {
    const GrowthPayData* products = FindFundPage(page);
    // The free track has no purchase flag and therefore no order.
    if (!products || !ColumnsOf(track).isBought) return std::nullopt;
    const bool isSuper = track == GrowthArgType::Arg03;
    const ShopSheet* row =
        DataManager::Instance().GetData<ShopSheet>(isSuper ? products->pay03 : products->pay02);
    if (!row) return std::nullopt;
    // The page and the track travel in `row` and `detail`, and Grant reads them back from there.
    return PaidOrder{.productId = row->paymentID,
                     .row = page,
                     .detail = static_cast<int>(track),
                     .label = isSuper ? "growup_super" : "growup_prime",
                     .logsClick = false,
                     .logsPayment = false};
}

Delivery GrowthFundOrder::Grant(const PaidOrder& order) {
    // Relies on an order made by Find, which refuses the free track; for that track the pointer
    // would be null.
    const auto isBought = ColumnsOf(static_cast<GrowthArgType>(order.detail)).isBought;
    // The purchase itself pays no rewards. It only opens the track, whose reached rows are then
    // claimed through ClaimPage.
    Settle({.mark = [&] { FundRecord(order.row).*isBought = true; },
            .afterGrant = RedDot_MenuGrowthFund_Root::Update});
    SocialManager::Instance().LogEvent(
        "Game_GrowUp", "Grade" + order.productId + "_LV" + std::to_string(PlayerData::Instance().data.level));
    return {};
}

// Leads from a product back to its page and track by building each possible order and comparing.
// If two shared a product, the earlier page would win.
std::optional<PaidOrder> GrowthFundOrder::FindByProduct(std::string_view productId) {
    for (const GrowthPayData& products : GrowthFundSystem::Pages) {
        for (const GrowthArgType track : GrowthFundSystem::Tracks) {
            const std::optional<PaidOrder> order = Find(products.page, track);
            if (order && order->productId == productId) return order;
        }
    }
    return std::nullopt;
}
