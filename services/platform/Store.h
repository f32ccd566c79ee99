#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

/// A product as the store describes it, in the player's language and money.
struct StoreProduct {
    std::string productId;
    std::string title{};
    std::string description{};
    std::string priceText{};
    double price = 0.0;
    std::string currencyCode{};
};

/// A payment that the store has taken.
struct StoreReceipt {
    std::string orderId;  // the store's; never the same twice
    std::string productId;
    int orderNumber = 0;  // ours, as given to `Buy`; 0 when the store doesn't know it
    double paid = 0.0;

    FIELDS(StoreReceipt, orderId, productId, orderNumber, paid);
};

class StoreListener {
public:
    virtual ~StoreListener() = default;

    virtual void OnInitialized(const std::vector<StoreProduct>& products) = 0;
    virtual void OnInitializeFailed(const std::string& message) = 0;
    /// Comes again at every start until it is confirmed.
    virtual void ProcessPurchase(const StoreReceipt& receipt) = 0;
    virtual void OnPurchaseFailed(int orderNumber) = 0;
    /// Somebody else must agree first; the receipt may come days later.
    virtual void OnPurchaseDeferred(int orderNumber) = 0;
};

/// Where real money is paid. All products are consumed and can be bought again.
class Store {
public:
    virtual ~Store() = default;

    virtual void Start(const std::vector<std::string>& productIds, StoreListener& listener) = 0;
    virtual void Buy(const std::string& productId, int orderNumber) = 0;
    /// The player has what was paid for.
    virtual void Confirm(const StoreReceipt& receipt) = 0;
};
