#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/TypeName.h"
#include "engine/scene/Object.h"
#include "services/store/PaidOrder.h"

/// The way of every button that is paid with real money:
///     PurchaseRoad::Buy<GemPackOrder>({.productId = row.paymentID, .row = row.id, .label = row.logevent,
///                                      .price = row.PurchaseConsumptionQuantity1}, *this, [this] {
///                                      Refresh(); });
/// It reports the click, covers the screen, stores the order and asks the store. After the payment it
/// reports, lets the kind grant, counts the purchase day, saves, shows, and only then confirms. The player
/// has been told of a failure.
namespace PurchaseRoad {

/// A click while another purchase is awaited does nothing.
void Buy(PaidOrder order, std::function<void()> onPaid = {}, std::function<void()> onFailed = {});

/// `onPaid` is for the looks of the page alone: it is not called when `page` is gone or the payment comes
/// late.
template <class Kind>
void Buy(PaidOrder order, Component& page, std::function<void()> onPaid = {},
         std::function<void()> onFailed = {}) {
    order.kind = TypeName(typeid(Kind));
    const auto onPaidHere = [alive = Ref<Component>(&page), onPaid] {
        if (alive && onPaid) onPaid();
    };
    Buy(std::move(order), onPaidHere, std::move(onFailed));
}

/// What the button says: "$ xxxx" while the store has not answered, "xxx" for a product that it doesn't know.
std::string PriceText(std::string_view productId);

}  // namespace PurchaseRoad
