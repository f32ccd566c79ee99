#include "meta/events/pass/pages/BattlePassShopView.h"

#include "core/EventCenter.h"
#include "meta/events/pass/BattlePassOrder.h"
#include "meta/events/pass/pages/BattlePassPayPopup.h"
#include "ui/UIEvent.h"

void BattlePassShopView::OnCreate() {
    BaseWindow::OnCreate();
    for (const auto key : {UIEvent::BattlePass_PaymentPass, UIEvent::BattlePass_RefreshShopPass})
        EventCenter::AddListener(key, this, &BattlePassShopView::RefreshUI);
    for (Button* button : {btn_pay.Get(), GetObject().Find<Button>()}) {
        button->onClick.Listen(*this, [] {
            if (BattlePassSystem::Instance().IsOnSale()) BattlePassPayPopup::Open(BP_IAP_PayClickState::Shop);
        });
    }
}

void BattlePassShopView::RefreshUI() {
    txt_highPassPay->SetText(BattlePassOrder::PriceText(PassType::High));
    const bool endsAds = BattlePassSystem::EndsInterstitials();
    plus->SetActive(endsAds);
    pruplrFrame->SetActive(endsAds);
    desc->SetTerm(endsAds ? "Common_GoldenPassDesc" : "Common_GoldenPassDesc2");
    GetObject().SetActive(BattlePassSystem::Instance().IsOnSale());
}
