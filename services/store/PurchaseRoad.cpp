#include "services/store/PurchaseRoad.h"

#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "services/store/IAPManager.h"
#include "ui/pages/GUIManager.h"

void PurchaseRoad::Buy(PaidOrder order, std::function<void()> onPaid, std::function<void()> onFailed) {
    if (IAPManager::Instance().IsAwaitingTheStore()) return;
    if (order.logsClick)
        IAPLogDataMgr::Instance().BP_IAP_PayLogEvent5S("BP_IAPClick", order.label, order.source);
    GUIManager::Instance().ShowUI(UIName::WaitView);
    SocialManager::Instance().PaymentById(order, [onPaid, onFailed](bool isPaid) {
        GUIManager::Instance().CloseUI(UIName::WaitView);
        if (isPaid && onPaid) onPaid();
        if (!isPaid && onFailed) onFailed();
    });
}

std::string PurchaseRoad::PriceText(std::string_view productId) {
    const std::optional<PriceData> product = SocialManager::Instance().GetPriceDataById(productId);
    return product ? product->GetPrice() : "xxx";
}
