#include "meta/board/window/MonopolyStepRewardItemMono.h"

#include "ui/rewards/RewardShowItem.h"

void MonopolyStepRewardItemMono::Init(const ScoreStepReward& step) {
    scoreStepReward = step;
    rewardNode->Show(step.rewardData, "X", false);
    needNum->SetText(step.rewardNeedScore);
}

void MonopolyStepRewardItemMono::UpdateGetBtnState() {
    const bool isCanGet = scoreStepReward.IsClaimable();
    getBtn->GetObject().SetActive(isCanGet);
    rewardGlow->SetActive(isCanGet);
    rewardNode->ShowNew(isCanGet);
    if (scoreStepReward.IsClaimed()) rewardNode->SetState(ShowRewardItemState::Done);
}
