#pragma once

#include <functional>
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

/// What all places that sell something share.
namespace Goods {

/// The numbers of the tables' cost columns.
enum class Cost { Video = 0, Gems = 1, Gold = 2, Money = 3 };

/// Tells the player what is missing.
bool CheckFunds(Cost cost, int amount);
/// Takes gems or gold; other costs take nothing here.
bool Charge(Cost cost, int amount, DTLogEvent::Source source, const DTLogEvent::Details& details);
/// `onWatched` may come long after the tap, and answers whether it gave anything. An ad with a `label` is
/// reported by it.
void OfferAd(DTLogEvent::Source scene, const std::string& label, std::function<bool()> onWatched);
/// A product that the store doesn't know is not sold, and the player is told.
bool CheckProduct(std::string_view productId);
/// Each chest is drawn once, whatever its count, and its contents join the rest.
std::vector<ShowRewardData> OpenTotalRewards(const std::vector<ShowRewardData>& rewards);
void LogSale(const ShopSheet& row);
void RefreshBadge(std::string_view key);

/// Throws without it, so that a payment for a lost row stays open.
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
