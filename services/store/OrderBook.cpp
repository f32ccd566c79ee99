#include "services/store/OrderBook.h"

#include <algorithm>

#include "services/platform/StoredRecord.h"

namespace {

constexpr auto BookKey = "ORDERS";
constexpr std::size_t MostKept = 200;

struct Book {
    int lastNumber = 0;
    std::vector<PaidOrder> open;  // also cancelled ones: the store may still report a payment
    std::vector<std::string> granted;

    FIELDS(Book, lastNumber, open, granted);
};

template <class Entry>
void Append(std::vector<Entry>& entries, const Entry& entry) {
    if (entries.size() >= MostKept) entries.erase(entries.begin());
    entries.push_back(entry);
}

}  // namespace

void OrderBook::Open(PaidOrder& order) {
    Book book = ReadStoredRecord<Book>(BookKey);
    order.number = ++book.lastNumber;
    Append(book.open, order);
    WriteStoredRecord(BookKey, book);
}

std::optional<PaidOrder> OrderBook::FindOrder(const StoreReceipt& receipt) {
    const Book book = ReadStoredRecord<Book>(BookKey);
    std::optional<PaidOrder> latest;
    for (const PaidOrder& order : book.open) {
        if (order.productId != receipt.productId) continue;
        if (order.number == receipt.orderNumber) return order;
        latest = order;
    }
    return latest;
}

bool OrderBook::IsGranted(const StoreReceipt& receipt) {
    return std::ranges::count(ReadStoredRecord<Book>(BookKey).granted, receipt.orderId) > 0;
}

void OrderBook::MarkGranted(const StoreReceipt& receipt, int orderNumber) {
    Book book = ReadStoredRecord<Book>(BookKey);
    std::erase_if(book.open, [&](const PaidOrder& order) { return order.number == orderNumber; });
    Append(book.granted, receipt.orderId);
    WriteStoredRecord(BookKey, book);
}
