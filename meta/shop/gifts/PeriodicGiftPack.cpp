#include "meta/shop/gifts/PeriodicGiftPack.h"

#include <algorithm>
#include <cstdint>
#include <vector>

#include "core/Tools.h"
#include "core/time/DailyTimer.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "data/save/ShopRecords.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "data/tables/ShopSheets.h"
#include "engine/scene/Object.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "meta/shop/gifts/TimedGoods.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/goods/PriceButton.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/RewardInfoContainer.h"

void PeriodicGiftPack::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    claimTrack->onClick.Listen(*this, [this] {
        TimedGoods::ClaimTrack().Show();
        ShowTrack();
    });
    for (std::size_t period = 0; period < periods->ChildCount(); ++period) {
        periods->Child(period).Get<Toggle>().onChange.Listen(*this, [this, period](bool isOn) {
            if (!isOn) return;
            pack = static_cast<int>(period);
            Refresh();
        });
    }
}

void PeriodicGiftPack::OnShow() {
    TimedGoods::Unlock();
    periods->Child(0).Get<Toggle>().SetOn(true);
    Refresh();
    filling.Complete();
}

void PeriodicGiftPack::OnClose() {
    BaseWindow::OnClose();
    Goods::RefreshBadge("Menu_PeriodicGift");
}

void PeriodicGiftPack::OnFrame() {
    if (PeriodStart() != shownStart) Refresh();
}

/// When the day's gifts began. Weeks and months begin together with a day.
std::int64_t PeriodicGiftPack::PeriodStart() const {
    const PeriodicGiftPackData* period = PlayerData::Instance().data.periodicGiftPackDic.Find(0);
    return period ? period->timer : 0;
}

void PeriodicGiftPack::Refresh() {
    shownStart = PeriodStart();
    std::vector<const TimeShop*> gifts;
    for (const TimeShop& row : DataManager::Instance().GetRowDataList<TimeShop>()) {
        if (TimedGoods::PeriodOf(row) == pack) gifts.push_back(&row);
    }
    FillRows(*rewardsNode, gifts, [this](Object& cell, const TimeShop* row) {
        TimedGoods::ShowOn(cell, *row, SalePlace::Gifts);
        cell.Get<PriceButton>("price").OnTap(
            [this, row] { TimedGoods::Take(*row, SalePlace::Gifts, *this, [this] { Refresh(); }); });
    });
    for (std::size_t period = 0; period < periods->ChildCount(); ++period)
        periods->Child(period).GetChild("badge").SetActive(TimedGoods::HasFreeGift(static_cast<int>(period)));
    if (const DailyTimer* clock = DailyTimer::FindInstance()) {
        timer->Run([this, clock] { return clock->GetPeriodcGiftTime(pack); });
        totalUp->Run([clock] { return clock->GetPeriodcGiftTime(2); });
    }
    ShowTrack();
}

void PeriodicGiftPack::ShowTrack() {
    const PlayerDataStruct& save = PlayerData::Instance().data;
    rechargeDays->SetText(save.purchaseCount);
    // The bar ends below the middle of the day's cell, and is full on the last day.
    const auto days = static_cast<float>(save.purchaseCount),
               most = static_cast<float>(std::max(save.maxPurchaseDay, 1));
    const float share = days >= most ? 1.0f : std::max(days - 0.5f, 0.0f) / most;
    filling.Kill();
    filling = ValueTo<float>(this, scrollbar->Value(), share, 0.3f,
                             [this](float value) { scrollbar->SetValue(value); });
    claimTrack->GetObject().SetActive(save.purchaseCount > save.AccumulatedRecharge);
    FillRows(*track, DataManager::Instance().GetRowDataList<TotalRecharge>(),
             [&save](Object& cell, const TotalRecharge& row) {
                 cell.Get<Text>("indexTxt").SetText(row.day);
                 auto& panel = cell.Get<RewardInfoContainer>("rewardNode");
                 panel.AddDisplayItem(
                     std::vector{RewardsOfColumns(row.rdTypeList, row.rdValueKey, row.rdValueList).at(0)});
                 if (row.day <= save.AccumulatedRecharge) panel.CellAt(0).SetState(ShowRewardItemState::Done);
                 const bool isDue = row.day > save.AccumulatedRecharge && row.day <= save.purchaseCount;
                 if (isDue) panel.CellAt(0).SetCurClaimState();
                 panel.CellAt(0).ShowNew(isDue);
             });
}
