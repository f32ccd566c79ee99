#pragma once

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"
#include "engine/scene/Component.h"
#include "services/analytics/DTLogEvent.h"
#include "services/store/PaidOrder.h"
#include "services/store/PurchaseRoad.h"

/// Functions for all places that sell something.
namespace Goods {

/// The values of the tables' cost columns.
enum class Cost { Video = 0, Gems = 1, Gold = 2, Money = 3 };

/// Whether the player can pay. Tells them what is missing.
bool CheckFunds(Cost cost, int amount);
/// Takes gems or gold. It takes nothing for other kinds of cost.
bool Charge(Cost cost, int amount, DTLogEvent::Source source, const DTLogEvent::Details& details);
/// Offers an ad. `onWatched` may be called long after the tap, and returns whether it has granted anything.
/// Analytics get the `label`, which may be empty, with the account's level; without a label they get neither.
void OfferAd(DTLogEvent::Source scene, const std::optional<std::string>& label,
             std::function<bool()> onWatched);
/// Whether the store knows the product. If not, the player is told, and nothing must be sold.
bool CheckProduct(std::string_view productId);
/// Replaces chests by their contents. Each chest is drawn once, whatever its count.
std::vector<ShowRewardData> OpenTotalRewards(const std::vector<ShowRewardData>& rewards);
void LogSale(const ShopSheet& row);
void RefreshBadge(std::string_view key);

/// Throws when the row is missing, so that a payment for it stays open.
template <class Row>
const Row& GetRow(int id) {
    const Row* row = DataManager::Instance().GetData<Row>(id);
    if (!row) throw std::runtime_error("the shop has no row " + std::to_string(id));
    return *row;
}

template <class Kind>
void Buy(PaidOrder order, Component& page, std::function<void()> onPaid = {},
         std::function<void()> onFailed = {}) {
    if (CheckProduct(order.productId))
        PurchaseRoad::Buy<Kind>(std::move(order), page, std::move(onPaid), std::move(onFailed));
}

}  // namespace Goods
