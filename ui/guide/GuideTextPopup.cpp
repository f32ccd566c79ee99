#include "ui/guide/GuideTextPopup.h"

#include <algorithm>
#include <cmath>

#include "engine/time/FrameTime.h"

namespace {

constexpr float BubbleGap = 50.0f;     // between it and the target
constexpr float RoomForHand = 70.0f;   // added to the gap when the bubble lies below the target
constexpr float ArrowInset = 100.0f;   // the arrow stays this far from the bubble's sides
constexpr float TextMargins = 100.0f;  // above and below together
constexpr float LowestBubble = 200.0f;
constexpr float OnlyTextHeight = -500.0f;

}  // namespace

void GuideTextPopup::Show(std::string words, bool canSkip) {
    GetObject().SetActive(true);
    nextIcon->SetActive(canSkip);
    text->SetText(std::move(words));
    box->SetHeight(std::max(text->PreferredHeight(text->GetRect().Width()) + TextMargins, LowestBubble));
}

void GuideTextPopup::SetTargetUI(const Rect& target) {
    const float reach = box->Width() / 2.0f - ArrowInset;
    const float x = target.Center().x;
    const float room = (GetObject().Parent()->Rect()->Width() - box->Width()) / 2.0f;
    PlaceBeside(target, std::clamp(x - std::clamp(x, -reach, reach), -room, room));
    arrow->SetActive(true);
}

void GuideTextPopup::SetTarget2D(const Rect& target) {
    PlaceBeside(target, 0.0f);
    arrow->SetActive(std::abs(target.Center().x) <= box->Width() / 2.0f - arrow->Rect()->Width());
}

void GuideTextPopup::ShowOnlyText(float offset) {
    isUp = true;
    const float lowest = BubbleGap + (box->Height() - GetObject().Parent()->Rect()->Height()) / 2.0f;
    GetObject().SetLocalPosition({0.0f, std::max(offset + OnlyTextHeight, lowest)});
    box->GetObject().SetLocalPosition({});
    arrow->SetActive(false);
}

void GuideTextPopup::PlaceBeside(const Rect& target, float x) {
    isUp = target.Center().y <= 0.0f;
    GetObject().SetLocalPosition({x, isUp ? target.Top() + BubbleGap : target.y - BubbleGap});
    const float edge = isUp ? 0.0f : -RoomForHand;
    box->GetObject().SetLocalPosition({0.0f, edge + box->Height() * (isUp ? 0.5f : -0.5f)});
    arrow->SetLocalPosition({target.Center().x - x, edge});
    arrowDown->SetActive(isUp);
    arrowUp->SetActive(!isUp);
}

void GuideTextPopup::OnFrame() {
    const auto bob = static_cast<float>(std::sin(Time().realNow * 7.0));
    nextIcon->Child(0).SetLocalPosition({0.0f, 6.0f * bob});
}
