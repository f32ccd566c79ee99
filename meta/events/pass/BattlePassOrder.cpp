#include "meta/events/pass/BattlePassOrder.h"

#include <stdexcept>

#include "data/tables/ShopSheets.h"
#include "services/store/PurchaseRoad.h"
#include "ui/pages/GUIManager.h"

namespace {

std::optional<PaidOrder> FindPassOrder(PassType type) {
    const ShopSheet* row = BattlePassSystem::Instance().FindShop(type);
    if (!row || row->paymentID.empty()) return std::nullopt;
    return PaidOrder{.productId = row->paymentID,
                     .row = row->id,
                     .detail = static_cast<int>(type),
                     .label = row->logevent,
                     .price = row->PurchaseConsumptionQuantity1};
}

}  // namespace

void BattlePassOrder::Buy(PassType type, BP_IAP_PayClickState state, Component& page,
                          std::function<void()> onPaid) {
    BattlePassSystem& pass = BattlePassSystem::Instance();
    if (!pass.IsUnLockPass()) return GUIManager::Instance().ShowTipViewByI2("Common_BattlePassError");
    std::optional<PaidOrder> order = FindPassOrder(type);
    if (!order || pass.IsGoldPass()) return;
    order->source = state;
    PurchaseRoad::Buy<BattlePassOrder>(*order, page, std::move(onPaid));
}

std::string BattlePassOrder::PriceText(PassType type) {
    const std::optional<PaidOrder> order = FindPassOrder(type);
    return order ? PurchaseRoad::PriceText(order->productId) : "xxx";
}

Delivery BattlePassOrder::Grant(const PaidOrder& order) {
    BattlePassSystem& pass = BattlePassSystem::Instance();
    if (!pass.IsUnLockPass()) throw std::runtime_error("no season of the battle pass is running");
    pass.UnLockPayPass(static_cast<PassType>(order.detail));
    return {};
}

std::optional<PaidOrder> BattlePassOrder::FindByProduct(std::string_view productId) {
    for (const PassType type : {PassType::Normal, PassType::High}) {
        const std::optional<PaidOrder> order = FindPassOrder(type);
        if (order && order->productId == productId) return order;
    }
    return std::nullopt;
}
