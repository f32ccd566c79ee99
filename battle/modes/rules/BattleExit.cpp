#include "battle/modes/rules/BattleExit.h"

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/BattleReports.h"
#include "battle/modes/rules/MissionMode.h"
#include "core/boot/GameLoader.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "ui/common/ConfirmView.h"
#include "ui/common/LoadingView.h"

namespace {

/// Tells whether the battle has no result yet. It may have been decided in the frame of the tap.
bool IsUndecided() {
    return GameManager::Instance().GameState() != GameStateStruct::Over;
}

void LeaveBattleFor(SceneName scene, std::string_view how) {
    GameManager& game = GameManager::Instance();
    if (IsUndecided() && game.gameMode == GameMode::Mission) ReportLevelLeft(how);
    game.SetGameState(GameStateStruct::Over);
    game.GuideOver();
    PlayerData::Instance().SaveNow();
    game.nowSpeedType = GameManager::SpeedType::one;
    game.SetTimeScale(1.0f);
    AllAbility::Reset();  // keeps the mode's buffs, which were drawn for the restart as well
    LoadingView::LeadTo(scene);
}

void GoHome() {
    GameManager& game = GameManager::Instance();
    if (game.gameMode == GameMode::Gold) game.menuOpenUI = UIName::DungeonModeView;
    if (IsUndecided())
        DTLogEvent::Logendless_challenge_end(DTLogEvent::endless_challenge_end::stop,
                                             MapController::Instance().waveNum);
    LeaveBattleFor(SceneName::Menu, "Exit");
}

void Restart() {
    if (GameManager::Instance().IsDungeonMode()) {
        if (!GameModeBase::Current().PayAgain()) return;
    } else {
        if (!PayStaminaForBattle()) return;
        AchievementSystem::ResetAllInnerTempData();
    }
    LeaveBattleFor(SceneName::GameScene, "ReStart");
}

}  // namespace

void BattleExit::AskToGoHome() {
    ConfirmView::Warn(Languages::Translate("Confirm_ReturnHome"), "Setting_Continue", "Setting_GoHome",
                      GoHome);
}

void BattleExit::AskToRestart() {
    ConfirmView::Warn(Languages::Translate("Confirm_RestartGame"), "Setting_Continue", "Setting_Restart",
                      Restart);
}

AgainPrice BattleExit::PriceOfRestart() {
    const std::optional<AgainPrice> price = GameModeBase::Current().PriceOfAgain();
    return price ? *price : StaminaForBattle();
}
