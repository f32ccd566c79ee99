#include "meta/events/pass/pages/BattlePassMenuView.h"

#include "core/EventCenter.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "ui/UIEvent.h"

void BattlePassMenuView::OnCreate() {
    BaseWindow::OnCreate();
    EventCenter::AddListener(UIEvent::BattlePass_RefreshMenuPass, this, &BattlePassMenuView::RefreshUI);
}

void BattlePassMenuView::RefreshUI() {
    BattlePassSystem& pass = BattlePassSystem::Instance();
    if (!pass.IsUnLockPass()) return;
    const bool canClaim = pass.IsClaimReward();
    claim_root->SetActive(canClaim);
    claim_glow->SetActive(canClaim);
    pass_root->SetActive(!canClaim);
    txt_high->SetActive(pass.IsGoldPass());
    txt_normal->SetActive(!pass.IsGoldPass());
}
