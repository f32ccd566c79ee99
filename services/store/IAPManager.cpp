#include "services/store/IAPManager.h"

#include <algorithm>
#include <stdexcept>

#include "data/rewards/Deal.h"
#include "data/rewards/OneWrite.h"
#include "data/save/PlayerData.h"
#include "engine/system/Preferences.h"
#include "services/ads/AdsLog.h"
#include "services/ads/AdsLogDataMgr.h"
#include "services/facade/SDKManager.h"
#include "services/facade/SocialManager.h"
#include "services/platform/Platform.h"
#include "services/store/IAPLogDataMgr.h"
#include "services/store/OrderBook.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/UIManager.h"

namespace {

constexpr auto ProductType = "Consumable";

/// Runs the step; logs an exception and returns false.
bool Attempt(const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& problem) {
        LogError(std::string("confirmPurchase err,msg=") + problem.what());
        return false;
    }
}

/// Grants the whole order or nothing: after a half grant, the next try would give that half again.
std::optional<Delivery> Grant(const PaidOrder& order) {
    const PlayerDataStruct before = PlayerData::Instance().data;
    std::optional<Delivery> delivery;
    Attempt([&] {
        const OrderKind* kind = FindOrderKind(order.kind);
        if (!kind) throw std::runtime_error("nobody grants " + order.productId);
        delivery = kind->Grant(order);
    });
    if (!delivery) PlayerData::Instance().data = before;
    return delivery;
}

/// Counts the days with a purchase, which bring gifts.
void CountPurchaseDay() {
    PlayerDataStruct& data = PlayerData::Instance().data;
    if (!data.isPurchase && data.purchaseCount < data.maxPurchaseDay) {
        data.isPurchase = true;
        ++data.purchaseCount;
        SocialManager::Instance().LogEvent("Game_TimeShop",
                                           "RechargeDay" + std::to_string(data.purchaseCount));
    }
    RedDotSystem::Instance().UpdateRedDotState("Menu_PeriodicGift");
}

Task<> ShowInTheMenu(Delivery delivery) {
    co_await Until([] { return UIManager::IsLaunch() && UIManager::Instance().IsOpen(UIName::MenuView); });
    delivery();
}

}  // namespace

std::vector<std::string> IAPManager::getProducts() {
    // clang-format off
    return {
        "diamond_60", "diamond_240", "diamond_600", "diamond_1300", "diamond_3200", "diamond_7000",
        "role_scientist", "newbiepack", "mainpushpack", "astpack_blue", "astpack_purple", "astpack_gold",
        "goldpack", "goldpass_0", "goldpass_10",
        "goldenpig_normal", "goldenpig_prime", "goldenpig_super",
        "timeshop_smallchest", "timeshop_smallchest_5", "timeshop_masterchest", "timeshop_masterchest_3",
        "timeshop_grandchest", "timeshop_grandchest_3",
        "timeshop_sp_1", "timeshop_sp_5", "timeshop_sp_10", "timeshop_sp_20", "timeshop_sp_50",
        "growup_super", "growup_prime", "autobuff", "newbiepack199", "newbiepack399", "allnewbieismine",
        "maninblack",
        "monopoly_pay1", "monopoly_pay2", "monopoly_pay3", "monopoly_pay4", "monopoly_pay5", "monopoly_pay6",
        "monopoly_pay7",
        "timeshop_smallchest0", "timeshop_masterchest0", "timeshop_grandchest0", "timeshop_equipmentchest0",
        "timeshop_equipmentbigchest0",
        "timeshop_smallchest1", "timeshop_masterchest1", "timeshop_grandchest1", "timeshop_equipmentchest1",
        "timeshop_equipmentbigchest1",
        "timeshop_smallchest2", "timeshop_masterchest2", "timeshop_grandchest2", "timeshop_equipmentchest2",
        "timeshop_equipmentbigchest2",
        "astpack_green", "goldcardpack", "advancedpack", "advancedpack2", "advancedpack3", "alladvanceismine",
        "veteranpack", "veteranpack2", "veteranpack3", "allveteranismine", "imwitch",
        "monthlycard_classic", "monthlycard_prime"};
    // clang-format on
}

void IAPManager::initIAP() {
    Platform::Instance().store->Start(getProducts(), *this);
}

void IAPManager::OnInitialized(const std::vector<StoreProduct>& known) {
    products = known;
    priceDatas.emplace();
    for (const StoreProduct& product : products) {
        priceDatas->push_back({product.productId, ProductType, product.title, product.title,
                               product.description, product.priceText, NumberText(product.price),
                               product.currencyCode, "xxx"});
    }
}

void IAPManager::OnInitializeFailed(const std::string& message) {
    LogWarning("初始化失败,errMsg=" + message);
}

// ---- Buying

void IAPManager::pay(PaidOrder order, std::function<void(PayResult)> answer) {
    if (!priceDatas) {
        Log("myController is null");
        return answer(PayResult::Failed);
    }
    if (!FindOrderKind(order.kind)) {
        LogError("no kind of order is registered as " + order.kind);
        return answer(PayResult::Failed);
    }
    OrderBook::Open(order);
    std::erase_if(payActions, [](const auto& entry) { return !entry.second.IsAwaited(); });
    payActions[order.number] = {std::move(answer), Patience::WithThePlayer, PayResult::Failed};
    static_cast<void>(AskTheStore(order.productId, order.number));
}

Task<> IAPManager::AskTheStore(std::string productId, int orderNumber) {
    const bool isWritten = co_await Preferences::FlushLater();
    if (!isWritten) co_return Instance().OnPurchaseFailed(orderNumber);
    Platform::Instance().store->Buy(productId, orderNumber);
}

bool IAPManager::IsAwaitingTheStore() const {
    return std::ranges::any_of(payActions, [](const auto& entry) { return entry.second.IsAwaited(); });
}

bool IAPManager::Answer(int orderNumber, PayResult result) {
    const auto waiting = payActions.extract(orderNumber);
    if (!waiting || !waiting.mapped().IsAwaited()) return false;
    Attempt([&] { waiting.mapped()(result); });
    return true;
}

// ---- Payments

void IAPManager::SetGameReady(bool isReady) {
    isGameReady = isReady;
    for (const StoreReceipt& receipt : std::exchange(early, {}))
        ProcessPurchase(receipt);
}

void IAPManager::ProcessPurchase(const StoreReceipt& receipt) {
    if (receipt.orderId.empty()) {
        LogError("a payment for " + receipt.productId + " has no order id");
        return OnPurchaseFailed(receipt.orderNumber);
    }
    if (!isGameReady) return early.push_back(receipt);
    if (!OrderBook::IsGranted(receipt)) return confirmPurchase(receipt);
    static_cast<void>(ConfirmWhenWritten(receipt));
}

Task<> IAPManager::ConfirmWhenWritten(StoreReceipt receipt) {
    const bool isWritten = co_await Preferences::FlushLater();
    if (isWritten) Platform::Instance().store->Confirm(receipt);
}

void IAPManager::confirmPurchase(const StoreReceipt& receipt) {
    std::optional<PaidOrder> found = OrderBook::FindOrder(receipt);
    if (!found) found = FindOrderByProduct(receipt.productId);
    const PaidOrder order = found.value_or(PaidOrder{receipt.productId});

    std::optional<Delivery> delivery;
    ++deliveries;
    {
        const OneWrite write(OneWrite::Disk::DontAwait);
        Settle({.charge = [&] { return (delivery = Grant(order)).has_value(); },
                .mark = [&] { OrderBook::MarkGranted(receipt, order.number); },
                .afterGrant =
                    [&] {
                        Attempt([&] { Report(order, receipt); });
                        CountPurchaseDay();
                    },
                .hasCloudCopy = true});
    }
    if (!delivery) {
        --deliveries;
        return OnPurchaseFailed(order.number);
    }
    static_cast<void>(Deliver(receipt, order.number, *delivery));
}

Task<> IAPManager::Deliver(StoreReceipt receipt, int orderNumber, Delivery delivery) {
    while (!co_await Preferences::FlushLater()) {
        // The warning about the full disk needs the player, who must not sit behind the wait page.
        Instance().Answer(orderNumber, PayResult::Deferred);
        co_await RealSeconds(1.0f);
    }
    --Instance().deliveries;
    const bool wasAwaited = Instance().Answer(orderNumber, PayResult::Paid);
    if (delivery && wasAwaited) Attempt(delivery);
    if (delivery && !wasAwaited) static_cast<void>(ShowInTheMenu(delivery));
    Platform::Instance().store->Confirm(receipt);
}

void IAPManager::Report(const PaidOrder& order, const StoreReceipt& receipt) const {
    const auto found = std::ranges::find(products, order.productId, &StoreProduct::productId);
    const StoreProduct product = found == products.end() ? StoreProduct{order.productId} : *found;
    if (order.logsPayment) IAPLogDataMgr::BP_IAP_PayLogEvent("BP_IAPPay", order.label, order.source);
    if (order.price > 0.0) AdsLog::Instance().logPayCost(order.price);
    AdsLog::Instance().logPayCounts();
    SDKManager::logIapRevenue(order.productId, product.price, product.currencyCode, receipt.orderId);
    SocialManager::Instance().LogEvent_DIC(
        "ciap", {{"product_id", order.productId},
                 {"currency", product.currencyCode},
                 {"price", product.price},
                 {"quantity", 1},
                 {"order_id", receipt.orderId},
                 {"is_first_order", AdsLogDataMgr::Ads_data().payCount == 1 ? 1 : 0},
                 {"order_type", ProductType},
                 {"paid_in_amount", receipt.paid},
                 {"product_type", order.productType.empty() ? order.label : order.productType},
                 {"source", std::string(NameOf(order.source))}});
}
