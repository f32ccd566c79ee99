#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

/// A product as the store describes it, in the player's language and currency.
struct StoreProduct {
    std::string productId;
    std::string title{};
    std::string description{};
    std::string priceText{};
    double price = 0.0;
    std::string currencyCode{};
};

/// A payment that the store has received.
struct StoreReceipt {
    std::string orderId;  // given by the store; each is used only once
    std::string productId;
    int orderNumber = 0;  // given by the game to `Buy`; 0 when the store doesn't know it
    double paid = 0.0;

    FIELDS(StoreReceipt, orderId, productId, orderNumber, paid);
};

class StoreListener {
public:
    virtual ~StoreListener() = default;

    virtual void OnInitialized(const std::vector<StoreProduct>& products) = 0;
    virtual void OnInitializeFailed(const std::string& message) = 0;
    /// Is called for each payment, and again at every start of the game until the payment is confirmed.
    virtual void ProcessPurchase(const StoreReceipt& receipt) = 0;
    virtual void OnPurchaseFailed(int orderNumber) = 0;
    /// Is called when another person must first agree to the purchase; the receipt may come days later.
    virtual void OnPurchaseDeferred(int orderNumber) = 0;
};

/// The store where players pay with real money. All its products are consumed and can be bought again.
class Store {
public:
    virtual ~Store() = default;

    virtual void Start(const std::vector<std::string>& productIds, StoreListener& listener) = 0;
    virtual void Buy(const std::string& productId, int orderNumber) = 0;
    /// Tells the store that the player has received what was paid for.
    virtual void Confirm(const StoreReceipt& receipt) = 0;
};
