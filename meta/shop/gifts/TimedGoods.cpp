#include "meta/shop/gifts/TimedGoods.h"

#include <algorithm>
#include <array>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "data/I2KeysDefine.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "data/save/ShopRecords.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "data/tables/ShopSheets.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/goods/PriceButton.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "services/store/PaidOrder.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/common/TurnedPrice.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/RewardInfoContainer.h"

namespace {

constexpr std::size_t PeriodCount = 3;

const std::vector<TimeShop>& TimedRows() {
    return DataManager::Instance().GetRowDataList<TimeShop>();
}

/// The row's index among the rows of its period.
int PlaceOfGift(const TimeShop& row) {
    return static_cast<int>(std::count_if(TimedRows().data(), &row, [&row](const TimeShop& other) {
        return TimedGoods::PeriodOf(other) == TimedGoods::PeriodOf(row);
    }));
}

PaidOrder OrderOfTimedRow(const TimeShop& row, SalePlace place) {
    const bool isSale = place == SalePlace::FlashSale;
    return {.productId = row.paymentID,
            .row = row.id,
            .detail = static_cast<int>(place),
            .label = row.logevent + (isSale ? "_TimeLimitedShop" : ""),
            .price = row.costCount,
            .logsClick = isSale,
            .logsPayment = isSale,
            .productType = row.logevent};
}

void CountTaken(const TimeShop& row, SalePlace place) {
    constexpr const char* PeriodNames[] = {"DailyPackID", "WeeklyPackID", "MonthlyPackID"};
    const int period = TimedGoods::PeriodOf(row);
    const bool isSale = place == SalePlace::FlashSale;
    if (isSale)
        PlayerData::Instance().FlashSaleShopIncrease(row.id, 1);
    else
        ++PlayerData::Instance()
              .data.periodicGiftPackDic[period]
              .periodicGiftSignInDic[PlaceOfGift(row)]
              .purchaseCount;
    SocialManager::Instance().LogEvent(
        "Game_TimeShop", isSale ? "Pack" + std::to_string(row.id) : PeriodNames[period] + row.paymentID);
    Goods::RefreshBadge(isSale ? "Menu_FlashSale_Root" : "Menu_PeriodicGift");
}

/// Opens the chests of the sale. Their contents are reported as coming from a chest. The opening is counted
/// here and not by the chest window: a payment is stored before anything is shown, and may be shown much
/// later.
std::vector<ShowRewardData> OpenChestsOfSale(const std::vector<ShowRewardData>& chests) {
    return Settle({.source = DTLogEvent::common_source::chest,
                   .rewards = Goods::OpenTotalRewards(chests),
                   .afterGrant = [] { EventCenter::Broadcast(UIEvent::NoobSevenDays_OpenChest); }})
        .rewards;
}

/// Grants the row. Empty when that is refused, which never happens to what was paid with money.
Delivery GiveTimedRow(const TimeShop& row, SalePlace place) {
    const auto cost = static_cast<Goods::Cost>(row.costType);
    const bool isSale = place == SalePlace::FlashSale;
    std::vector<ShowRewardData> goods, chests, drawn;
    for (const ShowRewardData& reward : TimedGoods::RewardsOf(row))
        (isSale && reward.rewardType == ShowRewardType::Chest ? chests : goods).push_back(reward);
    const auto spentOn =
        isSale ? DTLogEvent::gem_spend_source::buyFlashSaleItem : DTLogEvent::gem_spend_source::shop;
    Receipt receipt = Settle(
        {.source = isSale ? DTLogEvent::common_source::flashsale : DTLogEvent::common_source::signIn,
         .check = [&] { return cost == Goods::Cost::Money || TimedGoods::CountLeft(row, place) > 0; },
         .draw = [&] { return Goods::OpenTotalRewards(goods); },
         .charge =
             [&] { return Goods::Charge(cost, Truncate(row.costCount), spentOn, {std::to_string(row.id)}); },
         .mark = [&] { CountTaken(row, place); },
         .afterGrant =
             [&] {
                 if (!chests.empty()) drawn = OpenChestsOfSale(chests);
             },
         .hasCloudCopy = cost != Goods::Cost::Money});
    if (!receipt) return {};
    if (chests.empty()) return Deliver(receipt);
    receipt.rewards.insert(receipt.rewards.end(), drawn.begin(), drawn.end());
    return [receipt, skin = Goods::GetRow<ShopSheet>(chests.front().rdKey).itemPath] {
        EquipmentChestOpenPanel::OpenUncounted({.rewards = receipt.rewards, .chestSkinName = skin});
    };
}

}  // namespace

void TimedGoods::Unlock() {
    PlayerDataStruct& save = PlayerData::Instance().data;
    save.maxPurchaseDay = static_cast<int>(DataManager::Instance().GetRowDataList<TotalRecharge>().size());
    if (save.isPeriodicPack && save.periodicGiftPackDic.Size() == PeriodCount) return;
    save.isPeriodicPack = true;
    for (const TimeShop& row : TimedRows()) {
        PeriodicGiftPackData& period = save.periodicGiftPackDic[PeriodOf(row)];
        if (period.timer == 0) period.timer = TimerSvc::GetTodayMillisecond();
        if (!period.periodicGiftSignInDic.Has(PlaceOfGift(row)))
            period.periodicGiftSignInDic[PlaceOfGift(row)] = {};
    }
    PlayerData::Instance().Save();
    Goods::RefreshBadge("Menu_PeriodicGift");
}

int TimedGoods::PeriodOf(const TimeShop& row) {
    return row.type == 0 || row.type == 1 ? row.type : 2;
}

std::vector<ShowRewardData> TimedGoods::RewardsOf(const TimeShop& row) {
    return RewardsOfColumns(row.rdTypeList, row.rdValueKey, row.rdValueList);
}

int TimedGoods::CountLeft(const TimeShop& row, SalePlace place) {
    if (place == SalePlace::FlashSale)
        return row.count - PlayerData::Instance().GetFlashSaleItemCount(row.id);
    const PeriodicGiftPackData* period = PlayerData::Instance().data.periodicGiftPackDic.Find(PeriodOf(row));
    const PeriodicGiftPackItem* gift =
        period ? period->periodicGiftSignInDic.Find(PlaceOfGift(row)) : nullptr;
    return row.count - (gift ? gift->purchaseCount : 0);
}

bool TimedGoods::HasFreeGift(int period) {
    return PlayerData::Instance().data.periodicGiftPackDic.Has(period) &&
           std::ranges::any_of(TimedRows(), [period](const TimeShop& row) {
               return PeriodOf(row) == period &&
                      static_cast<Goods::Cost>(row.costType) == Goods::Cost::Video &&
                      CountLeft(row, SalePlace::Gifts) > 0;
           });
}

void TimedGoods::Take(const TimeShop& row, SalePlace place, Component& page,
                      const std::function<void()>& onTaken) {
    const bool isSale = place == SalePlace::FlashSale;
    if (CountLeft(row, place) < 1)
        return GUIManager::Instance().ShowTipViewByI2(isSale ? I2KeysDefine::NO_RESIDUE
                                                             : "Tips_PeriodicGiftPack_ReceivedToday");
    const auto give = [&row, place, alive = Ref<Component>(&page), onTaken] {
        const Delivery show = GiveTimedRow(row, place);
        if (show) show();
        if (alive) onTaken();
        return show && place == SalePlace::FlashSale;  // the gifts don't report their ads
    };
    const auto cost = static_cast<Goods::Cost>(row.costType);
    if (cost == Goods::Cost::Money)
        return Goods::Buy<TimeShopOrder>(OrderOfTimedRow(row, place), page, onTaken);
    if (cost == Goods::Cost::Video && !isSale)
        return Goods::OfferAd(DTLogEvent::RewardADScene::shop_DailyFree, "free", give);
    if (cost == Goods::Cost::Video)
        return Goods::OfferAd(DTLogEvent::RewardADScene::flashSale,
                              row.id == FreeSaleRow ? "FreeGoldTimeLimitedShop" : "", give);
    if (!Goods::CheckFunds(cost, Truncate(row.costCount))) return;
    if (cost != Goods::Cost::Gems) return static_cast<void>(give());
    TurnedPrice::Confirm(ConfirmModel::Gem, Truncate(row.costCount), give);
}

Receipt TimedGoods::ClaimTrack() {
    PlayerDataStruct& save = PlayerData::Instance().data;
    std::vector<ShowRewardData> due;
    for (const TotalRecharge& row : DataManager::Instance().GetRowDataList<TotalRecharge>()) {
        if (row.day > save.AccumulatedRecharge && row.day <= save.purchaseCount)
            due.push_back(RewardsOfColumns(row.rdTypeList, row.rdValueKey, row.rdValueList).at(0));
    }
    return Settle({.source = DTLogEvent::common_source::signIn,
                   .check = [&] { return !due.empty(); },
                   .draw = [&] { return Goods::OpenTotalRewards(due); },
                   .mark = [&] { save.AccumulatedRecharge = save.purchaseCount; },
                   .afterGrant = [] { Goods::RefreshBadge("Menu_PeriodicGift"); }});
}

void TimedGoods::ShowOn(Object& cell, const TimeShop& row, SalePlace place) {
    cell.Get<RewardInfoContainer>("rewardNode").AddDisplayItem(RewardsOf(row));
    auto& price = cell.Get<PriceButton>("price");
    const auto cost = static_cast<Goods::Cost>(row.costType);
    if (cost == Goods::Cost::Video)
        price.ShowAd(CountLeft(row, place), row.count);
    else if (cost == Goods::Cost::Money)
        price.ShowProduct(row.paymentID);
    else
        price.ShowCost(cost, Truncate(row.costCount));
    price.ShowTaken(CountLeft(row, place) < 1);
    // A tap beside the button works only for what is sold out. Otherwise it would take gems without asking.
    cell.Get<Button>().SetInteractable(CountLeft(row, place) < 1);
}

Delivery TimeShopOrder::Grant(const PaidOrder& order) {
    return GiveTimedRow(Goods::GetRow<TimeShop>(order.row), static_cast<SalePlace>(order.detail));
}

std::optional<PaidOrder> TimeShopOrder::FindByProduct(std::string_view productId) {
    const auto row = std::ranges::find(TimedRows(), productId, &TimeShop::paymentID);
    if (row == TimedRows().end() || productId.empty()) return std::nullopt;
    return OrderOfTimedRow(*row, SalePlace::Gifts);
}

void RedDot_PeriodicGift_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("Menu_PeriodicGift", "", [] {
        const PlayerDataStruct& save = PlayerData::Instance().data;
        return Tools::IsUnlockFunction(Feature::FlashSale) &&
               (std::ranges::any_of(std::array{0, 1, 2}, TimedGoods::HasFreeGift) ||
                save.purchaseCount > save.AccumulatedRecharge);
    })});
}

void RedDot_MenuFlashSale_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("Menu_FlashSale_Root", "", [] {
        return TimedGoods::CountLeft(Goods::GetRow<TimeShop>(TimedGoods::FreeSaleRow), SalePlace::FlashSale) >
                   0 ||
               !PlayerData::Instance().IsReadFunc(Feature::FlashSale);
    })});
}
