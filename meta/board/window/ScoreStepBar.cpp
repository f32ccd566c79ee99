#include "meta/board/window/ScoreStepBar.h"

#include <algorithm>
#include <string>

#include "core/EventCenter.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/BoardCells.h"
#include "meta/board/window/MonopolyStepRewardItemMono.h"
#include "ui/UIEvent.h"
#include "ui/pages/Rows.h"

namespace {

constexpr float SCROLLVIEWSPEED = 0.05f;  // share of the remaining way in each frame
constexpr float LeastScroll = 0.002f;     // in a frame, so that the last prize isn't cut for a second
constexpr std::size_t GreatStepEvery = 5;

/// The index of the last step for which `holds` is true.
std::optional<std::size_t> FindLastStep(const std::vector<ScoreStepReward>& steps,
                                        bool (ScoreStepReward::*holds)() const) {
    for (std::size_t i = steps.size(); i-- > 0;) {
        if ((steps[i].*holds)()) return i;
    }
    return std::nullopt;
}

}  // namespace

void ScoreStepBar::InitProperty() {
    InitScoreStepRewardItems();
    ArrowBtn->onClick.Listen(*this, [this] {
        if (!arrowScrolling.IsRunning()) arrowScrolling = OnArrowBtnClicked();
    });
    EventCenter::AddListener(UIEvent::MonopolyShop_GainScore, this, &ScoreStepBar::OnGainScore);
}

void ScoreStepBar::InitScoreStepRewardItems() {
    Object& strip = *ScoreStepRewardAreaContentObj;
    spacing = strip.Get<HorizontalLayout>().spacing;
    stepWidth = strip.Child(0).Rect()->Width();
    FillRows<MonopolyStepRewardItemMono>(strip, scoreStepRewardsOne, [this](auto& item, const auto& step) {
        item.GetObject().name = "StrpRewardId:" + std::to_string(step.rewardNeedScore);
        item.Init(step);
        item.getBtn->onClick.Listen(*this, &ScoreStepBar::SendAllAcceptAbleRewards);
    });
    RectTransform& bar = *SliderObj->GetObject().Rect();
    const auto count = static_cast<float>(scoreStepRewardsOne.size());
    bar.SetWidth(std::max(bar.Width(), (stepWidth + spacing) * count - stepWidth / 2.0f));
    ScoreStepScrollView->content->SetWidth(bar.Width() + spacing * 0.6f);  // the last prize juts out
}

void ScoreStepBar::OnShow() {
    UpdateSliderPos();
    SetPosition(0.0f);
    scrolling.Stop();
    scrolling = MoveScrollPos(true);
}

void ScoreStepBar::OnFrame() {
    if (GetMonopolyPlayerData().score != shownScore) UpdateSliderPos();
    if (ScoreStepScrollView->IsDragged()) scrolling.Stop();
    SliderArrow->SetActive(HiddenLength() > 0.0f && Position() < 0.98f);
    UpdateFiveStepReward();
}

void ScoreStepBar::UpdateSliderPos() {
    shownScore = GetMonopolyPlayerData().score;
    scoreText->SetText(shownScore);
    const float filled = ScoreSteps::FilledLength(scoreStepRewardsOne, stepWidth + spacing, stepWidth);
    const bool isFull = std::ranges::all_of(scoreStepRewardsOne, &ScoreStepReward::IsReached);
    SliderObj->SetValue(isFull ? 1.0f : filled / SliderObj->GetObject().Rect()->Width());
    for (std::size_t i = 0; i < scoreStepRewardsOne.size(); ++i)
        ScoreStepRewardAreaContentObj->Child(i).Get<MonopolyStepRewardItemMono>().UpdateGetBtnState();
}

void ScoreStepBar::UpdateFiveStepReward() {
    const float rightEdge = ScoreStepScrollView->View().Width() + HiddenLength() * Position();
    std::size_t index = GreatStepEvery - 1;
    while (index < scoreStepRewardsOne.size() && PlaceOfStep(index) <= rightEdge + 0.5f)
        index += GreatStepEvery;
    const bool isAhead = index < scoreStepRewardsOne.size();
    outerStepItem->GetObject().SetActive(isAhead);
    if (isAhead && outerStepItem->NeedScore() != scoreStepRewardsOne[index].rewardNeedScore)
        outerStepItem->Init(scoreStepRewardsOne[index]);
}

void ScoreStepBar::SendAllAcceptAbleRewards() {
    onClaimed(ScoreSteps::SendAllAcceptAbleRewards(scoreStepRewardsOne));
    UpdateSliderPos();
}

// ---- Scrolling

void ScoreStepBar::OnGainScore() {
    if (!IsActive()) return;
    scrolling.Stop();
    scrolling = MoveScrollPos(false);
}

Routine ScoreStepBar::MoveScrollPos(bool isOnshow) {
    co_await EndOfFrame();
    const auto claimable = FindLastStep(scoreStepRewardsOne, &ScoreStepReward::IsClaimable);
    if (!claimable) {
        const auto reached = FindLastStep(scoreStepRewardsOne, &ScoreStepReward::IsReached);
        if (reached) SetPosition(PositionOfStep(*reached));
        co_return;
    }
    co_await GameSeconds(1.0f);
    const float target = PositionOfStep(*claimable);
    if (isOnshow || target >= 1.0f) SetPosition(0.0f);
    for (float position = Position(); target - position > LeastScroll;) {
        position += std::max((target - position) * SCROLLVIEWSPEED, LeastScroll);
        SetPosition(position);
        co_await NextFrame();
    }
    SetPosition(target);
}

Routine ScoreStepBar::OnArrowBtnClicked() {
    constexpr int mostFrames = 29;
    if (HiddenLength() <= 0.0f) co_return;
    scrolling.Stop();
    const float target = Position() + spacing / HiddenLength();
    for (int frame = 0; frame < mostFrames && target - Position() > 0.01f; ++frame) {
        SetPosition(Lerp(Position(), target, SCROLLVIEWSPEED * 4.0f));
        co_await NextFrame();
    }
    SetPosition(target);
}

float ScoreStepBar::PlaceOfStep(std::size_t index) const {
    return (stepWidth + spacing) * static_cast<float>(index + 1) - stepWidth / 2.0f;
}

float ScoreStepBar::HiddenLength() const {
    return std::max(SliderObj->GetObject().Rect()->Width() - ScoreStepScrollView->View().Width(), 0.0f);
}

float ScoreStepBar::PositionOfStep(std::size_t index) const {
    const float left = PlaceOfStep(index) - stepWidth / 2.0f - ScoreStepScrollView->View().Width() / 2.0f;
    return HiddenLength() > 0.0f ? Clamp01(left / HiddenLength()) : 0.0f;
}

float ScoreStepBar::Position() const {
    return ScoreStepScrollView->NormalizedPosition().x;
}

void ScoreStepBar::SetPosition(float position) {
    ScoreStepScrollView->Stop();
    ScoreStepScrollView->SetNormalizedPosition({Clamp01(position), 0.0f});
}
