#include "meta/shop/gifts/FlashSalePopup.h"

#include <algorithm>
#include <vector>

#include "core/time/DailyTimer.h"
#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/ui/Newcomers.h"
#include "engine/ui/Text.h"
#include "meta/shop/gifts/TimedGoods.h"
#include "meta/shop/goods/PriceButton.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Rows.h"

void FlashSalePopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    DailyTimer* clock = DailyTimer::FindInstance();
    if (!clock) return;
    clock->AddDailyUpdateCallback(DailyTimer::DailyType::FlashSale, {this, &FlashSalePopup::ShowAllItem});
    residueTime->Run([clock] { return clock->GetDailyUpdateTime(DailyTimer::DailyType::FlashSale); });
}

void FlashSalePopup::OnDestroy() {
    if (DailyTimer* clock = DailyTimer::FindInstance())
        clock->RemoveDailyUpdateCallback(DailyTimer::DailyType::FlashSale,
                                         {this, &FlashSalePopup::ShowAllItem});
}

void FlashSalePopup::OnShow() {
    ShowAllItem();
}

void FlashSalePopup::ShowAllItem() {
    std::vector<const TimeShop*> rows;
    for (const TimeShop& row : DataManager::Instance().GetRowDataList<TimeShop>())
        rows.push_back(&row);
    std::ranges::stable_partition(
        rows, [](const TimeShop* row) { return TimedGoods::CountLeft(*row, SalePlace::FlashSale) > 0; });
    FillRows(*genItemNode, rows, [this](Object& cell, const TimeShop* row) {
        TimedGoods::ShowOn(cell, *row, SalePlace::FlashSale);
        cell.GetChild("price/free/count").SetActive(false);  // the cell's own line tells it
        TextParameters left;
        left["VALUE"] = std::to_string(std::max(TimedGoods::CountLeft(*row, SalePlace::FlashSale), 0));
        cell.Get<Text>("residueCount").SetText(Languages::Translate("Shop_Left", left));
        cell.Get<PriceButton>("price").OnTap([this, row] {
            TimedGoods::Take(*row, SalePlace::FlashSale, *this, [this, row] { OnTaken(*row); });
        });
    });
}

void FlashSalePopup::OnTaken(const TimeShop& row) {
    ShowAllItem();
    if (TimedGoods::CountLeft(row, SalePlace::FlashSale) < 1)
        GuardNewcomer(*genItemNode);  // other goods have moved into its place
}
