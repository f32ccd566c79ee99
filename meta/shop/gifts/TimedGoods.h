#pragma once

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/ShopSheets.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "services/store/PaidOrder.h"
#include "ui/badges/RedDotRoot.h"

/// The rows of `TimeShop` are sold in two places, which count their sales separately: as gifts of the day,
/// the week and the month, and in the weekly flash sale.
enum class SalePlace { Gifts, FlashSale };

namespace TimedGoods {

constexpr int FreeSaleRow = 501;

/// Prepares the save for the three periods and the rewards for purchase days.
void Unlock();
int PeriodOf(const TimeShop& row);
std::vector<ShowRewardData> RewardsOf(const TimeShop& row);
int CountLeft(const TimeShop& row, SalePlace place);
bool HasFreeGift(int period);
/// Asks for the ad, the gems, the gold or the payment, then grants the goods and shows them. `onTaken` lets
/// the page update itself.
void Take(const TimeShop& row, SalePlace place, Component& page, const std::function<void()>& onTaken);
/// Claims all rewards for purchase days that are reached and not yet claimed.
Receipt ClaimTrack();
/// Fills a cell that has the nodes `rewardNode` and `price`.
void ShowOn(Object& cell, const TimeShop& row, SalePlace place);

}  // namespace TimedGoods

/// The purchase of a row. `PaidOrder::detail` is the `SalePlace`.
struct TimeShopOrder {
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(TimeShopOrder);

/// The badge of the gifts. It shows while a free gift or a reward for purchase days waits.
class RedDot_PeriodicGift_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_PeriodicGift_Root);

/// The badge of the sale. It shows while the free item waits, and until the sale was opened once.
class RedDot_MenuFlashSale_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_MenuFlashSale_Root);
