#include "services/store/PaidOrder.h"

#include <map>
#include <stdexcept>

#include "data/rewards/Deal.h"

namespace {

std::map<std::string_view, OrderKind>& OrderKinds() {
    static std::map<std::string_view, OrderKind> kinds;
    return kinds;
}

}  // namespace

Delivery Deliver(const Receipt& receipt) {
    if (!receipt) throw std::runtime_error("the deal was refused");
    return [receipt] { receipt.Show(); };
}

void AddOrderKind(const OrderKind& kind) {
    OrderKinds().insert_or_assign(kind.name, kind);
}

const OrderKind* FindOrderKind(std::string_view name) {
    const auto found = OrderKinds().find(name);
    return found == OrderKinds().end() ? nullptr : &found->second;
}

std::optional<PaidOrder> FindOrderByProduct(std::string_view productId) {
    for (const auto& [name, kind] : OrderKinds()) {
        std::optional<PaidOrder> order = kind.FindByProduct(productId);
        if (!order) continue;
        order->kind = name;
        order->productId = productId;
        return order;
    }
    return std::nullopt;
}
