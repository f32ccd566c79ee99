#include "meta/events/pass/pages/BattlePassPayPopup.h"

#include "meta/events/pass/BattlePassOrder.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"

void BattlePassPayPopup::Open(BP_IAP_PayClickState state) {
    GUIManager::Instance().ShowUI<BattlePassPayPopup>(
        [state](BattlePassPayPopup& page) { page.SetIAPPackState(state); });
}

void BattlePassPayPopup::OnCreate() {
    BaseWindow::OnCreate();
    btn_normalPass->onClick.Listen(*this, &BattlePassPayPopup::Buy, PassType::Normal);
    btn_highPass->onClick.Listen(*this, &BattlePassPayPopup::Buy, PassType::High);
    btn_Close->onClick.Listen(*this, [] { ClosePage(); });
}

void BattlePassPayPopup::OnShow() {
    txt_normalPassPay->SetText(BattlePassOrder::PriceText(PassType::Normal));
    txt_highPassPay->SetText(BattlePassOrder::PriceText(PassType::High));
    SocialManager::Instance().LogEvent("Game_UI", "BattlePass_PassBuy");
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::battlepass_passBuy);
    const bool endsAds = BattlePassSystem::EndsInterstitials();
    normalB->SetActive(endsAds);
    highB->SetActive(endsAds);
    normalDesc->SetTerm(endsAds ? "Common_FreeSend2" : "Common_GoldenPassDesc2");
    highDesc->SetTerm(endsAds ? "Common_FreeSend2" : "BattlePass_PayHight");
}

void BattlePassPayPopup::OnClose() {
    BaseWindow::OnClose();
    SetIAPPackState(BP_IAP_PayClickState::None);
}

void BattlePassPayPopup::Buy(PassType type) {
    BattlePassOrder::Buy(type, bp_IAP_PayClickState, *this, [] {
        ClosePage();
        GUIManager::Instance().ShowUI(UIName::BattlePassView);
    });
}

void BattlePassPayPopup::ClosePage() {
    GUIManager::Instance().CloseUI(UIName::BattlePassPayPopup);
}
