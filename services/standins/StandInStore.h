#pragma once

#include "engine/base/OrderedMap.h"
#include "services/platform/Store.h"

/// Sells at the prices in content/services/prices.json and charges nothing. Like a real store it keeps each
/// receipt until it is confirmed, even when the game is restarted.
class StandInStore final : public Store {
public:
    void Start(const std::vector<std::string>& productIds, StoreListener& newListener) override;
    void Buy(const std::string& productId, int orderNumber) override;
    void Confirm(const StoreReceipt& receipt) override;

private:
    StoreListener* listener = nullptr;
    OrderedMap<std::string, double> prices;
};
