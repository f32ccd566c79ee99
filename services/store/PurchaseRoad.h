#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/TypeName.h"
#include "engine/scene/Object.h"
#include "services/store/PaidOrder.h"

/// Every button that costs real money uses this:
///     PurchaseRoad::Buy<GemPackOrder>({.productId = row.paymentID, .row = row.id, .label = row.logevent,
///                                      .price = row.PurchaseConsumptionQuantity1}, *this, [this] {
///                                      Refresh(); });
/// `Buy` reports the click, covers the screen, stores the order and asks the store. When the payment arrives,
/// the order is granted, reported, counted and saved; then the player sees what was granted, and only then is
/// the payment confirmed. The player is told when something fails.
namespace PurchaseRoad {

/// Does nothing while another purchase is still open.
void Buy(PaidOrder order, std::function<void()> onPaid = {}, std::function<void()> onFailed = {});

/// Use `onPaid` only to refresh the page: it isn't called when `page` is gone or the payment comes late.
template <class Kind>
void Buy(PaidOrder order, Component& page, std::function<void()> onPaid = {},
         std::function<void()> onFailed = {}) {
    order.kind = TypeName(typeid(Kind));
    const auto onPaidHere = [alive = Ref<Component>(&page), onPaid] {
        if (alive && onPaid) onPaid();
    };
    Buy(std::move(order), onPaidHere, std::move(onFailed));
}

/// Gives the text on the button: "$ xxxx" while the store hasn't answered, "xxx" for a product that it
/// doesn't know.
std::string PriceText(std::string_view productId);

}  // namespace PurchaseRoad
