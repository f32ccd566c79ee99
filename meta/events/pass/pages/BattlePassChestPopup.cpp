#include "meta/events/pass/pages/BattlePassChestPopup.h"

#include <utility>

#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"
#include "meta/events/pass/BattlePassOrder.h"
#include "ui/pages/GUIManager.h"

void BattlePassChestPopup::OnCreate() {
    BaseWindow::OnCreate();
    btn_close->onClick.Listen(*this, [] { ClosePage(); });
    btn_Open->onClick.Listen(*this, &BattlePassChestPopup::OnOpenClick);
    btn_highPass->onClick.Listen(*this, [this] {
        BattlePassOrder::Buy(PassType::High, BP_IAP_PayClickState::Unlock, *this, ClosePage);
    });
}

void BattlePassChestPopup::ShowPass(bool show) {
    BattlePassHighPass->SetActive(show && BattlePassSystem::Instance().IsOnSale());
}

void BattlePassChestPopup::Show_BtnOpen(std::function<void()> claim) {
    claimAction = std::move(claim);
    btn_Open->GetObject().SetActive(static_cast<bool>(claimAction));
}

void BattlePassChestPopup::ShowExample(std::string_view) {
    SetInfo(11609);
    ShowPass(true);
    Show_BtnOpen({});
}

void BattlePassChestPopup::OnShow() {
    const ShopSheet* chest = DataManager::Instance().GetData<ShopSheet>(chestId);
    preview->Show(chestId, chest ? chest->itemPath : "");
    txt_highPassPay->SetText(BattlePassOrder::PriceText(PassType::High));
    B->SetActive(BattlePassSystem::EndsInterstitials());
    textInfo->SetActive(!BattlePassSystem::EndsInterstitials());
}

void BattlePassChestPopup::OnClose() {
    BaseWindow::OnClose();
    claimAction = {};
}

void BattlePassChestPopup::OnOpenClick() {
    if (const std::function<void()> claim = std::exchange(claimAction, {})) claim();
    ClosePage();
}

void BattlePassChestPopup::ClosePage() {
    GUIManager::Instance().CloseUI(UIName::BattlePassChestPopup);
}
