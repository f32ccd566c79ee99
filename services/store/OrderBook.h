#pragma once

#include <optional>

#include "services/platform/Store.h"
#include "services/store/PaidOrder.h"

/// Which orders wait for their payment, and which payments have been granted. It lies beside the save, is
/// written in one piece with it, and stays when another save takes its place.
namespace OrderBook {

/// Gives the order its number. False when it could not be made safe on disk.
bool Open(PaidOrder& order);
/// The order of that number; else the latest one for the product.
std::optional<PaidOrder> FindOrder(const StoreReceipt& receipt);
bool IsGranted(const StoreReceipt& receipt);
/// Closes its order.
void MarkGranted(const StoreReceipt& receipt, int orderNumber);

}  // namespace OrderBook
