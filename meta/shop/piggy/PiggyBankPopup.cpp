#include "meta/shop/piggy/PiggyBankPopup.h"

#include <algorithm>

#include "engine/time/Tween.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/piggy/PiggyBank.h"
#include "services/store/PaidOrder.h"
#include "services/store/PurchaseRoad.h"
#include "ui/pages/BaseWindow.h"

void PiggyBankPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    buyBtn->onClick.Listen(*this, [this] {
        Goods::Buy<PiggyBankOrder>(PiggyBankOrder::Of(PiggyBank::Current(), bp_IAP_PayClickState), *this,
                                   [this] { Burst(); });
    });
}

void PiggyBankPopup::OnShow() {
    Init();
    feeding.Stop();
    feeding = Feed();
}

Routine PiggyBankPopup::Feed() {
    for (;;) {
        co_await RealSeconds(4.0f);
        PiggyBank::DropGemInto(*pig);
    }
}

/// Shows how the pig breaks and the next one hops in.
void PiggyBankPopup::Burst() {
    Init();
    shards->Play();
    pig->GetObject().SetLocalScale({0.1f, 0.1f});
    ScaleTo(pig->GetObject(), 1.0f, 0.4f).Ease(Easing::OutBack).InRealTime();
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
    bp_IAP_PayClickState = BP_IAP_PayClickState::None;
}
