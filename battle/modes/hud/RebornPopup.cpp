#include "battle/modes/hud/RebornPopup.h"

#include <algorithm>
#include <utility>

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/GameModeBase.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Newcomers.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/motion/FadeOut.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

namespace {

constexpr float TimeMax = 10.0f;  // real seconds

}  // namespace

void RebornPopup::OnCreate() {
    BaseWindow::OnCreate();
    button->onClick.Listen(*this, [this] { OnRevive(); });
    darken->onClick.Listen(*this, [this] { Decline(); });
}

void RebornPopup::OnShow() {
    timer = 0.0f;
    isInVideo = false;
    giveUp->SetActive(false);
    pause = GameManager::Instance().HoldPause();
    const int back = Ceiling(static_cast<float>(AllAbility::Heart()) / 3.0f);
    TextParameters numbers;
    numbers["HEARTS"] = std::to_string(back);
    heartsText->SetText(Languages::Translate("Battle_ComeBack", numbers));
    ShowHearts(back);
    ShowTime();
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::reborn);
}

/// Lets them overlap when there are too many to stand side by side.
void RebornPopup::ShowHearts(int count) {
    constexpr float apart = 12.0f;
    ShowRows(*hearts, static_cast<std::size_t>(count));
    const float width = hearts->Child(0).Rect()->Width();
    const float step = (hearts->Rect()->Width() - width) / static_cast<float>(std::max(1, count - 1));
    hearts->Get<HorizontalLayout>().spacing = std::min(apart, step - width);
}

void RebornPopup::OnClose() {
    pause = {};
    BaseWindow::OnClose();
}

void RebornPopup::OnFrame() {
    giveUp->SetActive(!IsGuarded(darken->GetObject()));
    if (isInVideo) return;
    timer += Time().realDelta;
    ShowTime();
    if (timer >= TimeMax) Decline();
}

void RebornPopup::ShowTime() {
    const float left = std::max(0.0f, TimeMax - timer);
    bar->fillAmount = left / TimeMax;
    const int seconds = RoundHalfEven(left);
    if (std::exchange(shownSeconds, seconds) == seconds) return;
    countDown->SetText(seconds);
    Bump(countDown->GetObject(), 1.3f, 0.25f);
    if (seconds <= 3) Shake(*bar->GetObject().Parent(), {10.0f, 0.0f}, 0.3f).InRealTime();
}

void RebornPopup::Decline() {
    if (isInVideo) return;
    Hide();
    if (const auto end = std::exchange(closeAction, {})) end();
}

void RebornPopup::OnRevive() {
    if (isInVideo) return;
    isInVideo = true;
    SocialManager::Instance().RewardAdCheckTicket(
        [page = Ref(this)](bool isOver) {
            if (page && page->GetObject().IsActive()) page->EndVideo(isOver);
        },
        DTLogEvent::RewardADScene::reborn.name);
}

void RebornPopup::EndVideo(bool isOver) {
    isInVideo = false;
    if (!isOver) return;
    closeAction = {};
    FlyHearts();
    Hide();
    MapController::Instance().Reborn();
    GameModeBase::Current().ReportRevive();
}

/// Lets the hearts fly to their counter before the page has faded.
void RebornPopup::FlyHearts() const {
    constexpr float launchSeconds = 0.7f, flightSeconds = 0.3f;
    const Object* view = GUIManager::Instance().GetUI(UIName::GameView);
    if (!view) return;
    std::size_t count = 0;
    while (count < hearts->ChildCount() && hearts->Child(count).IsActiveSelf())
        ++count;
    float delay = 0.0f;
    for (std::size_t i = 0; i < count; ++i, delay += launchSeconds / static_cast<float>(count))
        FlyOff(hearts->Child(i), view->FindBelow("heart")->Position(), flightSeconds).Delay(delay);
    FadeOut::Hold(GetObject(), std::min(delay, flightSeconds));  // not longer, since the battle goes on
}
