#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/ScoreSteps.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardShowItem.h"

/// A step of the score bar: its prize, and whether that can be claimed or has been.
class MonopolyStepRewardItemMono final : public BaseWindow {
public:
    /// Shows no marks, as the preview of a later step needs it.
    void Init(const ScoreStepReward& step);
    void UpdateGetBtnState();
    int NeedScore() const { return scoreStepReward.rewardNeedScore; }

    /// Lies over the prize while it can be claimed. At other times a tap on the prize explains it.
    Ref<Button> getBtn;

private:
    ScoreStepReward scoreStepReward;

    Ref<RewardShowItem> rewardNode;
    Ref<Text> needNum;
    Ref<Object> rewardGlow;

    FIELDS(MonopolyStepRewardItemMono, getBtn, rewardNode, needNum, rewardGlow);
};
REGISTER_COMPONENT(MonopolyStepRewardItemMono);
