#include "battle/modes/endless/pages/ChallengePanel.h"

#include <algorithm>

#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/hud/GameView.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "engine/time/Tween.h"
#include "ui/UIEvent.h"
#include "ui/motion/Flourish.h"

void ChallengePanel::InitUI(GameView& gameView) {
    mode = &ChallengeMode::Current();
    view = &gameView;
    gameView.HideLoadout();
    shopBtn->onClick.Listen(*this, [this] { mode->ShowWishingPool(); });
    redButton->GetObject().Get<Button>().onClick.Listen(*this, [this] { mode->UndoPiece(); });
    greenButton->GetObject().Get<Button>().onClick.Listen(*this, [this] { mode->ConfirmPiece(); });
    EventCenter::AddListener(UIEvent::CHANLLENGEBAR_ACTIVE, this, &ChallengePanel::ChallengeBarActive);
}

void ChallengePanel::OnFrame() {
    if (!mode) return;
    const GameManager& game = GameManager::Instance();
    view->ShowCenterMenu(mode->CanStart() && game.GameState() == GameStateStruct::Waiting);
    challengeBuffView->SetActive(game.IsPlayerPause() && game.GameState() == GameStateStruct::Gaming);
    ShowLevel();
    ShowPieceButtons();
    RemindOfPool();
}

void ChallengePanel::ShowLevel() {
    constexpr float BarSpeed = 5.0f;  // whole bars a real second
    const float grown = challengeBar->Value() + BarSpeed * Time().realDelta;
    challengeBar->SetValue(std::min(grown, mode->buffs.ExpShare()));
    if (shownLevel == mode->buffs.Level()) return;
    if (std::exchange(shownLevel, mode->buffs.Level()) > 0) Flash(challengeBar->GetObject());
    challengeBarText->SetText(Tools::FormatLevel(shownLevel));
    Object& plate = *challengeBarText->GetObject().Parent();
    plate.SetLocalScale({1.4f, 1.4f});
    ScaleTo(plate, 1.0f, 0.25f).InRealTime();
}

void ChallengePanel::ShowPieceButtons() {
    constexpr float Below = 0.4f;
    const bool isWaiting = mode->mcc.Waiting() != nullptr;
    for (const Ref<MapCellButton>& button : {redButton, greenButton}) {
        button->GetObject().SetActive(isWaiting);
        if (isWaiting) button->place = {mode->mcc.WaitingBox().Center().x, mode->mcc.WaitingBox().y - Below};
    }
}

void ChallengePanel::RemindOfPool() {
    constexpr float Every = 5.0f;
    const GameManager& game = GameManager::Instance();
    emptyBagSeconds =
        game.challengeCardBag.Size() == 0 && game.GameRunning() ? emptyBagSeconds + Time().realDelta : 0.0f;
    if (emptyBagSeconds < Every) return;
    emptyBagSeconds = 0.0f;
    Shake(shopBtn->GetObject(), {10.0f, 0.0f}, 0.5f).InRealTime();
}
