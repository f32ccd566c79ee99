#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "services/platform/AnswerOnce.h"
#include "services/platform/Store.h"
#include "services/store/PaidOrder.h"
#include "services/store/PriceData.h"

enum class PayResult { Failed, Deferred, Paid };

/// The game's side of the store. Whenever a payment arrives, also from an earlier run, it is granted exactly
/// once, and confirmed only when the grant is safe on disk.
class IAPManager final : public Singleton<IAPManager>, public StoreListener {
public:
    static std::vector<std::string> getProducts();

    void initIAP();
    /// Answers once; `Paid` when the order is granted and saved.
    void pay(PaidOrder order, std::function<void(PayResult)> answer);
    bool IsAwaitingTheStore() const;
    /// Payments wait while the save, the tables or the features are not there.
    void SetGameReady(bool isReady);
    /// The price list; none until the store has answered.
    const std::optional<std::vector<PriceData>>& Prices() const { return priceDatas; }

    void OnInitialized(const std::vector<StoreProduct>& known) override;
    void OnInitializeFailed(const std::string& message) override;
    void ProcessPurchase(const StoreReceipt& receipt) override;
    void OnPurchaseFailed(int orderNumber) override { Answer(orderNumber, PayResult::Failed); }
    void OnPurchaseDeferred(int orderNumber) override { Answer(orderNumber, PayResult::Deferred); }

private:
    void confirmPurchase(const StoreReceipt& receipt);
    void Report(const PaidOrder& order, const StoreReceipt& receipt) const;
    /// False when nobody waited.
    bool Answer(int orderNumber, PayResult result);

    std::vector<StoreProduct> products;
    std::optional<std::vector<PriceData>> priceDatas;
    std::map<int, AnswerOnce<PayResult>> payActions;  // by the order's number
    std::vector<StoreReceipt> early;
    bool isGameReady = false;
};
