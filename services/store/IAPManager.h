#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Singleton.h"
#include "engine/time/Tasks.h"
#include "services/platform/AnswerOnce.h"
#include "services/platform/Store.h"
#include "services/store/PaidOrder.h"
#include "services/store/PriceData.h"

enum class PayResult { Failed, Deferred, Paid };

/// The game's side of the store. Each payment, even one from an earlier run of the game, is granted exactly
/// once. It is only confirmed when the grant is safely on disk.
class IAPManager final : public Singleton<IAPManager>, public StoreListener {
public:
    static std::vector<std::string> getProducts();

    void initIAP();
    /// Answers exactly once; with `Paid` when the order has been granted and saved.
    void pay(PaidOrder order, std::function<void(PayResult)> answer);
    bool IsAwaitingTheStore() const;
    /// Returns whether something has been granted that isn't on disk yet, and so mustn't be shown.
    bool IsDelivering() const { return deliveries > 0; }
    /// Payments wait until the save, the tables and the features are ready.
    void SetGameReady(bool isReady);
    /// The price list; nullopt until the store has answered.
    const std::optional<std::vector<PriceData>>& Prices() const { return priceDatas; }

    void OnInitialized(const std::vector<StoreProduct>& known) override;
    void OnInitializeFailed(const std::string& message) override;
    void ProcessPurchase(const StoreReceipt& receipt) override;
    void OnPurchaseFailed(int orderNumber) override { Answer(orderNumber, PayResult::Failed); }
    void OnPurchaseDeferred(int orderNumber) override { Answer(orderNumber, PayResult::Deferred); }

private:
    static Task<> AskTheStore(std::string productId, int orderNumber);
    static Task<> ConfirmWhenWritten(StoreReceipt receipt);
    void confirmPurchase(const StoreReceipt& receipt);
    /// Answers the purchase, shows what was granted and confirms the payment, all once the grant is on disk.
    static Task<> Deliver(StoreReceipt receipt, int orderNumber, Delivery delivery);
    void Report(const PaidOrder& order, const StoreReceipt& receipt) const;
    /// Returns false when nobody was waiting for this order.
    bool Answer(int orderNumber, PayResult result);

    std::vector<StoreProduct> products;
    std::optional<std::vector<PriceData>> priceDatas;
    std::map<int, AnswerOnce<PayResult>> payActions;  // by order number
    std::vector<StoreReceipt> early;
    bool isGameReady = false;
    int deliveries = 0;
};
