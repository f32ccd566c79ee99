#pragma once

#include <optional>

#include "services/platform/Store.h"
#include "services/store/PaidOrder.h"

/// Knows which orders wait for their payment, and which payments have been granted. It is stored beside the
/// save and written together with it, and it stays when the save is replaced by another.
namespace OrderBook {

/// Gives the order its number and stores it. It must be on disk before the store is asked.
void Open(PaidOrder& order);
/// Finds the order with the receipt's number, or else the latest one for its product.
std::optional<PaidOrder> FindOrder(const StoreReceipt& receipt);
bool IsGranted(const StoreReceipt& receipt);
/// Notes that the payment was granted, and closes its order.
void MarkGranted(const StoreReceipt& receipt, int orderNumber);

}  // namespace OrderBook
