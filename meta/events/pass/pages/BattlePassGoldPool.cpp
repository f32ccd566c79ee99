#include "meta/events/pass/pages/BattlePassGoldPool.h"

#include "meta/events/pass/PassRewards.h"

void BattlePassGoldPool::OnCreate() {
    BaseWindow::OnCreate();
    btn_claimPool->onClick.Listen(*this, [this] {
        PassRewards::ClaimPoolGold().Show();
        RefreshUI();
    });
}

void BattlePassGoldPool::RefreshUI() {
    const int gold = PassRewards::GetPoolGold();
    txt_gold->SetText(gold);
    btn_claimPool->GetObject().SetActive(gold > 0);
}
