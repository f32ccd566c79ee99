#include "meta/shop/piggy/PiggyBankPopup.h"

#include <algorithm>

#include "meta/shop/goods/Goods.h"
#include "meta/shop/piggy/PiggyBank.h"
#include "services/analytics/DTLogEvent.h"
#include "services/store/PaidOrder.h"
#include "services/store/PurchaseRoad.h"
#include "ui/pages/BaseWindow.h"

void PiggyBankPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    buyBtn->onClick.Listen(*this, [this] {
        Goods::Buy<PiggyBankOrder>(PiggyBankOrder::Of(PiggyBank::Current(), bp_IAP_PayClickState), *this,
                                   [this] { Init(); });
    });
}

void PiggyBankPopup::OnShow() {
    if (bp_IAP_PayClickState == BP_IAP_PayClickState::Icon)
        DTLogEvent::Logui_enter(DTLogEvent::ui_enter::piggybank);
    Init();
}

void PiggyBankPopup::Init() {
    const PiggyBank bank = PiggyBank::Current();
    bank.ShowOn(*gauge, *pig);
    pig->Play("await");
    const float worth = std::max(static_cast<float>(bank.current) / static_cast<float>(bank.midGemNum), 1.0f);
    multiple->SetText("x" + std::to_string(RoundHalfEven(2.0f * worth * 100.0f) / 100));
    cost->SetText(PurchaseRoad::PriceText(bank.row->paymentID));
    buyBtn->SetInteractable(bank.current >= bank.midGemNum);
}

void PiggyBankPopup::OnClose() {
    BaseWindow::OnClose();
    bp_IAP_PayClickState = BP_IAP_PayClickState::Icon;
}
