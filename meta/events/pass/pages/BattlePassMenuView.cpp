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
    const bool isRunning = pass.IsUnLockPass();
    const bool canClaim = isRunning && pass.IsClaimReward(), isGold = isRunning && pass.IsGoldPass();
    claim_root->SetActive(canClaim);
    claim_glow->SetActive(canClaim);
    pass_root->SetActive(!canClaim);
    txt_high->SetActive(isGold);
    txt_normal->SetActive(!isGold);
}
