#pragma once

#include <vector>

#include "engine/base/CallBack.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/ScoreSteps.h"
#include "ui/pages/BaseWindow.h"

class MonopolyStepRewardItemMono;

/// The score and the strip of its prizes. The strip scrolls to what can be claimed. At its end the next great
/// prize, which is every fifth, stays in view.
class ScoreStepBar final : public BaseWindow {
public:
    CallBack<const ScoreSteps::Claim&> onClaimed;

    const std::vector<ScoreStepReward>& Steps() const { return scoreStepRewardsOne; }

    void InitProperty() override;
    void OnShow() override;
    void OnFrame() override;

private:
    void InitScoreStepRewardItems();
    void UpdateSliderPos();
    void UpdateFiveStepReward();
    void OnGainScore();
    void SendAllAcceptAbleRewards();
    Routine MoveScrollPos(bool isOnshow);
    Routine OnArrowBtnClicked();

    /// The middle of a step, measured from the strip's left end.
    float PlaceOfStep(std::size_t index) const;
    /// How much of the bar is out of view; 0 when all steps fit.
    float HiddenLength() const;
    /// The scroll position that brings a step to the middle.
    float PositionOfStep(std::size_t index) const;
    float Position() const;
    void SetPosition(float position);

    float spacing = 0.0f;
    float stepWidth = 0.0f;
    int shownScore = 0;
    Routine scrolling;
    Routine arrowScrolling;

    std::vector<ScoreStepReward> scoreStepRewardsOne;
    Ref<Text> scoreText;
    Ref<ScrollView> ScoreStepScrollView;
    Ref<Object> ScoreStepRewardAreaContentObj, SliderArrow;
    Ref<Slider> SliderObj;
    Ref<MonopolyStepRewardItemMono> outerStepItem;
    Ref<Button> ArrowBtn;

    FIELDS(ScoreStepBar, scoreStepRewardsOne, scoreText, ScoreStepScrollView, ScoreStepRewardAreaContentObj,
           SliderArrow, SliderObj, outerStepItem, ArrowBtn);
};
REGISTER_COMPONENT(ScoreStepBar);
