#include "services/standins/StandInStore.h"

#include <cstdio>

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/system/Languages.h"
#include "engine/system/Preferences.h"
#include "services/platform/StoredRecord.h"
#include "services/standins/StandInDialog.h"

namespace {

constexpr auto TillKey = "STAND_IN_STORE";

struct Till {
    int sales = 0;
    std::vector<StoreReceipt> unconfirmed;

    FIELDS(Till, sales, unconfirmed);
};

std::string DollarText(double price) {
    char text[32];
    std::snprintf(text, sizeof(text), "$%.2f", price);
    return text;
}

StoreReceipt Sell(const std::string& productId, int orderNumber, double price) {
    Till till = ReadStoredRecord<Till>(TillKey);
    till.unconfirmed.push_back({"test-" + std::to_string(++till.sales), productId, orderNumber, price});
    WriteStoredRecord(TillKey, till);  // reaches the disk in the same write as what the game grants for it
    return till.unconfirmed.back();
}

}  // namespace

void StandInStore::Start(const std::vector<std::string>& productIds, StoreListener& newListener) {
    listener = &newListener;
    try {
        prices = FromJson<OrderedMap<std::string, double>>(LoadText("services/prices.json"));
    } catch (const std::exception& problem) {
        return listener->OnInitializeFailed(problem.what());
    }
    std::vector<StoreProduct> products;
    for (const std::string& id : productIds) {
        if (const double* price = prices.Find(id))
            products.push_back({id, id, "", DollarText(*price), *price, "USD"});
    }
    listener->OnInitialized(products);
    const Till till = ReadStoredRecord<Till>(TillKey);
    for (const StoreReceipt& receipt : till.unconfirmed)
        listener->ProcessPurchase(receipt);
}

void StandInStore::Buy(const std::string& productId, int orderNumber) {
    const double* price = prices.Find(productId);
    if (!price) return listener->OnPurchaseFailed(orderNumber);
    StandInDialog::Ask({productId, Languages::Translate("StandIn_StoreText"), DollarText(*price)},
                       [told = listener, productId, orderNumber, paid = *price](bool isBought) {
                           if (!isBought) return told->OnPurchaseFailed(orderNumber);
                           told->ProcessPurchase(Sell(productId, orderNumber, paid));
                       });
}

void StandInStore::Confirm(const StoreReceipt& receipt) {
    Till till = ReadStoredRecord<Till>(TillKey);
    std::erase_if(till.unconfirmed,
                  [&](const StoreReceipt& kept) { return kept.orderId == receipt.orderId; });
    WriteStoredRecord(TillKey, till);
}
