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

/// The rows of `TimeShop` are sold in two places, which count apart: as gifts of the day, the week and the
/// month, and in the weekly flash sale.
enum class SalePlace { Gifts, FlashSale };

namespace TimedGoods {

constexpr int Function = 206, FreeSaleRow = 501;

/// Makes the periods' records and gives the track its length.
void Unlock();
int PeriodOf(const TimeShop& row);
std::vector<ShowRewardData> RewardsOf(const TimeShop& row);
int CountLeft(const TimeShop& row, SalePlace place);
bool HasFreeGift(int period);
/// Asks for the ad, the gems, the gold or the payment, then gives and shows. `onTaken` is for the page's
/// looks.
void Take(const TimeShop& row, SalePlace place, Component& page, const std::function<void()>& onTaken);
/// All rewards for purchase days that are reached and not yet claimed.
Receipt ClaimTrack();
/// Fills a cell with the nodes `rewardNode` and `price`.
void ShowOn(Object& cell, const TimeShop& row, SalePlace place);

}  // namespace TimedGoods

/// Its `detail` is the place.
struct TimeShopOrder {
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(TimeShopOrder);

/// A free gift or a reward of the track waits.
class RedDot_PeriodicGift_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_PeriodicGift_Root);

/// The sale's free item waits, or the sale was never opened.
class RedDot_MenuFlashSale_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_MenuFlashSale_Root);
