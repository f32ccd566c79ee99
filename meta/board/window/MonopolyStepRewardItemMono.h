#pragma once

#include "engine/ui/Button.h"
#include "meta/board/rules/ScoreSteps.h"
#include "ui/pages/BaseWindow.h"

class RewardShowItem;
class Text;

/// A step of the score bar: its prize, and whether that waits or was taken.
class MonopolyStepRewardItemMono final : public BaseWindow {
public:
    /// Without marks, as the preview of a step further on needs it.
    void Init(const ScoreStepReward& step);
    void UpdateGetBtnState();
    int NeedScore() const { return scoreStepReward.rewardNeedScore; }

    /// Covers the prize while it can be claimed; otherwise a tap explains it.
    Ref<Button> getBtn;

private:
    ScoreStepReward scoreStepReward;

    Ref<RewardShowItem> rewardNode;
    Ref<Text> needNum;
    Ref<Object> rewardGlow;

    FIELDS(MonopolyStepRewardItemMono, getBtn, rewardNode, needNum, rewardGlow);
};
REGISTER_COMPONENT(MonopolyStepRewardItemMono);
