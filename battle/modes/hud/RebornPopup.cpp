#include "battle/modes/hud/RebornPopup.h"

#include <algorithm>
#include <utility>

#include "battle/map/controller/MapController.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"

namespace {

constexpr float TimeMax = 10.0f;  // real seconds

void ReportRevive() {
    const GameManager& game = GameManager::Instance();
    const bool isEndless = game.gameMode == GameMode::Challenge;
    const std::string number = std::to_string(isEndless ? game.challengeDifficultySelect : game.mission);
    SocialManager& social = SocialManager::Instance();
    social.LogEvent("Game_resurrect",
                    (isEndless ? "ADresurrect_VendrelLv_" : "ADresurrect_LevelID_") + number);
    social.LogEvent_DIC("game_resurrect", {{isEndless ? "vendrellv" : "levelid", number}});
}

}  // namespace

void RebornPopup::OnCreate() {
    BaseWindow::OnCreate();
    button->onClick.Listen(*this, [this] { OnRevive(); });
    darken->onClick.Listen(*this, [this] { Decline(); });
}

void RebornPopup::OnShow() {
    timer = 0.0f;
    isInVideo = false;
    GameManager::Instance().SetTimeScale(0.0f);
    const int back = Ceiling(static_cast<float>(AllAbility::Heart()) / 3.0f);
    TextParameters numbers;
    numbers["HEARTS"] = std::to_string(back);
    heartsText->SetText(Languages::Translate("Battle_ComeBack", numbers));
    for (std::size_t i = 0; i < hearts->ChildCount(); ++i)
        hearts->Child(i).SetActive(static_cast<int>(i) < back);
    ShowTime();
}

void RebornPopup::OnClose() {
    GameManager& game = GameManager::Instance();
    game.SetTimeScale(GameManager::GetSpeedByType(game.nowSpeedType));
    BaseWindow::OnClose();
}

void RebornPopup::OnFrame() {
    if (isInVideo) return;
    timer += Time().realDelta;
    ShowTime();
    if (timer >= TimeMax) Decline();
}

void RebornPopup::ShowTime() {
    const float left = std::max(0.0f, TimeMax - timer);
    bar->fillAmount = left / TimeMax;
    countDown->SetText(RoundHalfEven(left));
}

/// The page first: the end of the battle sets the time its own way.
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
            if (page) page->EndVideo(isOver);
        },
        DTLogEvent::RewardADScene::reborn.name);
}

void RebornPopup::EndVideo(bool isOver) {
    isInVideo = false;
    if (!isOver) return;
    closeAction = {};
    Hide();
    MapController::Instance().Reborn();
    ReportRevive();
}
