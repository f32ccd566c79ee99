/*
 * Carries out the shop's renewals and purchases on the saved ShopData and reports purchases as
 * receipts. Renew brings back daily offers and free crates once their 24 hours are over. The
 * purchases hand Settle a set of steps: a check against the save, the rewards or a draw, a charge,
 * a mark that records the use, and follow-ups such as badges and statistics. Counters that pay for
 * free gems or gold are passed as pointers to ShopData members, so free and paid variants share
 * one function. GemPackOrder ties gem packs to store products and delivers them through the same
 * gem grant.
 */
#include "meta/shop/window/ShopRules.h"

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "data/GameTypes.h"
#include "data/formulas/Globality.h"
#include "data/rewards/Deal.h"
#include "data/rewards/RewardDraws.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/HeroRecords.h"
#include "data/save/PlayerData.h"
#include "data/save/ShopRecords.h"
#include "data/tables/ShopSheets.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "meta/shop/goods/Goods.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "services/store/PaidOrder.h"
#include "ui/badges/RedDotSystem.h"

namespace {

ShopData& SavedShop() {
    return PlayerData::Instance().data.shopData;
}

// Counts 24 hours from `start`, in milliseconds, not to a calendar midnight: a start 10 hours ago
// leaves 14 hours. The result is zero or negative once the time is up, and Renew tests for that.
std::chrono::milliseconds RestOfDaySince(std::int64_t start) {
    return std::chrono::milliseconds(start - static_cast<std::int64_t>(TimerSvc::serverTime)) +
           std::chrono::days(1);
}

std::int64_t& FreeTimeOf(int crateRow) {
    return crateRow == ShopRules::WoodenCrateRow ? SavedShop().woodChestFreeTime
                                                 : SavedShop().goldenChestFreeTime;
}

/// Grants gems. `uses` is the counter that pays for them; null when they were paid with money.
Receipt GiveGems(const ShopSheet& row, int ShopData::*uses) {
    PlayerData& player = PlayerData::Instance();
    // A row's first reward adds a bonus: with num 100 and BonusTimes 1 the player gets 200. It is
    // worked out before Settle, so that FirstRewardMark below can't affect the amount.
    const int amount = row.num + (player.JudgeFirstReward(row.id) ? row.num * row.BonusTimes : 0);
    return Settle({.source = DTLogEvent::gem_get_source::shop,
                   .check = [&] { return !uses || SavedShop().*uses > 0; },
                   .rewards = {{ShowRewardType::Gem, 1, amount}},
                   .mark =
                       [&] {
                           if (uses) --(SavedShop().*uses);
                           player.FirstRewardMark(row.id);
                           player.AddShopItemGainCout(row.id);
                       },
                   .afterGrant =
                       [&] {
                           Goods::LogSale(row);
                           Goods::RefreshBadge("Store_FreeGem");
                       },
                   .hasCloudCopy = uses != nullptr});
}

void ChestOpenRecord(const ShopSheet& row) {
    ChestInfo& record = PlayerData::Instance().data.chestOpenRecord[row.id];
    record = {row.id, row.type, record.chestCount + 1};
    MissionTaskSystem::CheckMissionProgress();
}

}  // namespace

// ---- Time

bool ShopRules::Renew() {
    // Renewal is measured against the server's time, so nothing is renewed while that is missing.
    if (!TimerSvc::CheckServerTime()) return false;
    bool isRenewed = TimeToRenewal().count() <= 0 || SavedShop().dailyOffersItems.empty();
    if (isRenewed) PlayerData::Instance().UpdateShopAll();
    for (const int crate : {WoodenCrateRow, GoldenCrateRow}) {
        // A crate that still has a free opening is skipped, so free openings don't pile up over
        // several days.
        if (FreeCountOf(crate) > 0 || TimeToFreeCrate(crate).count() > 0) continue;
        FreeCountOf(crate) = crate == WoodenCrateRow ? ShopConstant::WOODCHEST_FREE_COUNT
                                                     : ShopConstant::GOLDENCHEST_FREE_COUNT;
        isRenewed = true;
    }
    if (!isRenewed) return false;
    PlayerData::Instance().Save();
    RedDotSystem::Instance().UpdateParentToChildNode("Store_Root");
    return true;
}

std::chrono::milliseconds ShopRules::TimeToRenewal() {
    return RestOfDaySince(SavedShop().lastShopUpdateTime);
}

// ---- Daily offers

Goods::Cost ShopRules::CostOf(const ShopSheet& row) {
    return static_cast<Goods::Cost>(row.PurchaseConsumption1);
}

int ShopRules::PriceOf(const ShopSheet& row) {
    // Cuts the amount to a whole number for in-game costs. GemPackOrder::Of passes the same column
    // on uncut.
    return Truncate(row.PurchaseConsumptionQuantity1);
}

bool ShopRules::IsOfferTaken(int rowId) {
    // The free offer goes by its counter, because it can be taken several times a day; the others
    // go by a mark, and a missing mark means not taken.
    if (rowId == FreeOfferRow) return SavedShop().dailyOffersFreeCount < 1;
    const bool* mark = SavedShop().dailyOffersMark.Find(rowId);
    return mark && *mark;
}

Receipt ShopRules::TakeOffer(int rowId, const ShowRewardData& shown) {
    const auto& row = Goods::GetRow<ShopSheet>(rowId);
    // Rows run in step with the list: row 11563 is item 2. The item is copied, so the steps below
    // keep working with it whatever happens to the saved list.
    const ShowRewardData offer =
        SavedShop().dailyOffersItems.at(static_cast<std::size_t>(rowId - FreeOfferRow));
    // Compares the saved offer with the one the player saw. After a renewal the same row may hold
    // another item or amount, and the purchase must not go through then.
    return Settle(
        {.check =
             [&] { return !IsOfferTaken(rowId) && offer.IsSame(shown) && offer.rdValue == shown.rdValue; },
         .rewards = {{offer.rewardType, offer.rdKey, offer.rdValue}},
         .charge =
             [&] {
                 return Goods::Charge(CostOf(row), PriceOf(row), DTLogEvent::gem_spend_source::shop,
                                      {std::to_string(offer.rdKey), std::to_string(offer.rdValue)});
             },
         .mark =
             [&] {
                 // The free row is marked as well, but IsOfferTaken looks only at its counter:
                 // after the first of three uses it is still open.
                 if (rowId == FreeOfferRow) --SavedShop().dailyOffersFreeCount;
                 SavedShop().dailyOffersMark[rowId] = true;
             },
         .afterGrant =
             [&] {
                 AchievementSystem::ReportCount(AchievementSystem::Counter::dailyShopBuy);
                 Goods::RefreshBadge("Store_DailyOffers_FreeGift");
                 DailyMissionManager::ReportProgress(DailyMissionType::DailyShopConsume, 1);
                 SocialManager::Instance().LogEvent("Game_Shop", "DailyShop_check" + std::to_string(rowId) +
                                                                     "_Item" +
                                                                     std::string(NameOf(offer.rewardType)));
             }});
}

bool ShopRules::RefreshOffers() {
    return Settle({.check = [] { return SavedShop().dailyRefreshCount > 0; },
                   .mark =
                       [] {
                           --SavedShop().dailyRefreshCount;
                           PlayerData::Instance().UpdateDailyItems();
                       },
                   .afterGrant = [] { Goods::RefreshBadge("Store_DailyOffers_FreeRefrash"); }})
        .isDone;
}

// ---- Gems and gold

Receipt ShopRules::TakeFreeGems(int ShopData::*uses) {
    return GiveGems(Goods::GetRow<ShopSheet>(FreeGemRow), uses);
}

Receipt ShopRules::TakeGold(const ShopSheet& row, int ShopData::*uses) {
    return Settle({.source = DTLogEvent::gold_get_source::shop,
                   .check = [&] { return !uses || SavedShop().*uses > 0; },
                   .rewards = {{ShowRewardType::Gold, 0, row.num}},
                   .charge =
                       [&] {
                           // A free use stops here: the non-null pointer counts as true, so
                           // Goods::Charge isn't called. Without a counter the gems must be paid.
                           return uses || Goods::Charge(Goods::Cost::Gems, PriceOf(row),
                                                        DTLogEvent::gem_spend_source::shop,
                                                        {std::to_string(row.id), std::to_string(row.num)});
                       },
                   .mark =
                       [&] {
                           if (uses) --(SavedShop().*uses);
                           PlayerData::Instance().AddShopItemGainCout(row.id);
                       },
                   .afterGrant =
                       [&] {
                           Goods::RefreshBadge("Store_Free_Gold");
                           Goods::LogSale(row);
                       }});
}

PaidOrder GemPackOrder::Of(const ShopSheet& row) {
    return {.productId = row.paymentID,
            .row = row.id,
            .label = row.logevent,
            .price = row.PurchaseConsumptionQuantity1};
}

Delivery GemPackOrder::Grant(const PaidOrder& order) {
    return Deliver(GiveGems(Goods::GetRow<ShopSheet>(order.row), nullptr));
}

std::optional<PaidOrder> GemPackOrder::FindByProduct(std::string_view productId) {
    // Tries rows 11501 to 11506; a product that is none of the gem packs gives nullopt.
    for (int i = 0; i < ShopRules::GemPackCount; ++i) {
        const auto& row = Goods::GetRow<ShopSheet>(ShopRules::FirstGemPackRow + i);
        if (row.paymentID == productId) return Of(row);
    }
    return std::nullopt;
}

// ---- Supply crates

ChestKeyType ShopRules::KeyOf(int crateRow) {
    // Depends on the crate rows being consecutive and in the order of the keys: 11542 gives 0 and
    // 11543 gives 1.
    return static_cast<ChestKeyType>(crateRow - WoodenCrateRow);
}

int& ShopRules::FreeCountOf(int crateRow) {
    // Returns a reference into the save, so callers change the count through it. Rows other than
    // the wooden one are taken as the golden.
    return crateRow == WoodenCrateRow ? SavedShop().woodChestFreeCount : SavedShop().goldenChestFreeCount;
}

std::chrono::milliseconds ShopRules::TimeToFreeCrate(int crateRow) {
    return RestOfDaySince(FreeTimeOf(crateRow));
}

Receipt ShopRules::OpenCrate(int crateRow, bool withKey) {
    PlayerData& player = PlayerData::Instance();
    const auto& row = Goods::GetRow<ShopSheet>(crateRow);
    const ChestKeyType key = KeyOf(crateRow);
    // Read before Settle, because the mark step sets hasOpenGuideChest: the first opening with a
    // key is reported under the guide chest's row, later ones under their own.
    const int reportedRow = withKey && !player.data.hasOpenGuideChest ? Globality::GuideChestId : crateRow;
    // The crate's fixed gold is kept apart from the draw, which is told to leave gold out.
    const ShowRewardData ownGold(ShowRewardType::Gold, -1, row.Gold);
    Receipt receipt = Settle(
        {.source = DTLogEvent::common_source::shop_cardChest_lottery,
         .check = [&] { return withKey ? player.CampareChestKey(key, 1) : FreeCountOf(crateRow) > 0; },
         .draw =
             [&] { return Tools::GetChestRewardByShopSheetId(crateRow, {.count = 1, .needGold = false}); },
         .charge =
             [&] {
                 return !withKey ||
                        player.ConsumeChestKey(key, 1, DTLogEvent::chestkey_spend_source::cardLottery,
                                               {std::to_string(static_cast<int>(key))});
             },
         .mark =
             [&] {
                 // A key opening leaves the free count and its clock alone. The 24 hours start
                 // when the last free use is spent: as the count goes from 1 to 0, the present
                 // time is stored.
                 if (withKey)
                     player.data.hasOpenGuideChest = true;
                 else if (--FreeCountOf(crateRow) < 1)
                     FreeTimeOf(crateRow) = static_cast<std::int64_t>(TimerSvc::serverTime);
             },
         .afterGrant =
             [&] {
                 if (row.Gold > 0) Settle({.rewards = {ownGold}});  // analytics get no source for it
                 DailyMissionManager::ReportProgress(DailyMissionType::OpenChestAtWill, 1);
                 Goods::RefreshBadge("Store_Chest_Normal");
                 Goods::LogSale(Goods::GetRow<ShopSheet>(reportedRow));
                 ChestOpenRecord(row);
             }});
    // The gold was granted by its own Settle, so it is added here for the page that shows the
    // rewards; a refused receipt stays as it is.
    if (receipt && row.Gold > 0) receipt.rewards.push_back(ownGold);
    return receipt;
}
