#include <utility>

#include "battle/BattlePages.h"
#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/GameModeBase.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Guarded.h"

// How a battle ends.

void MapController::OnGameOver(bool isWin, int delayTime, bool isBoss) {
    if (isFinal || isReviveOpen) return;
    GetBattlePages().CloseQuestions();
    const bool canRevive = !isWin && !isBoss && !wasReviveOffered && GameModeBase::Current().HasRevive() &&
                           PlayerData::Instance().data.rebornTimes < Globality::RebornTimesMax;
    if (!canRevive) return EndBattle(isWin, delayTime);

    wasReviveOffered = isReviveOpen = true;
    GetBattlePages().OfferRevive([controller = Ref<MapController>(this), isWin, delayTime] {
        if (!controller) return;
        controller->isReviveOpen = false;
        controller->OnGameOver(isWin, delayTime, false);
    });
}

void MapController::Reborn() {
    GameManager& game = GameManager::Instance();
    game.SetHeart(0);
    game.AddHeart(Ceiling(static_cast<float>(AllAbility::Heart()) / 3.0f));
    ++PlayerData::Instance().data.rebornTimes;
    isReviveOpen = false;
    CheckVictory();
}

void MapController::EndBattle(bool isWin, int delayTime) {
    isFinal = true;
    isWon = isWin;
    GetBattlePages().CoverBattle();
    // Whoever listens to the end can't keep the result from opening.
    CallGuarded(*this, [] { GameManager::Instance().SetGameState(GameStateStruct::Over); });
    if (isWin) CallGuarded(*this, [this] { battle.analytic.ReporterGameModeMission(); });
    ShowResultLater(static_cast<float>(delayTime) / 1000.0f);
}

Routine MapController::ShowResultLater(float seconds) {
    co_await GameSeconds(seconds);
    ShowResult();
}

void MapController::ShowResult() {
    if (std::exchange(hasResult, true)) return;
    // Before the result: the chain that has won the battle counts for its stars.
    CallGuarded(*this, [this] { EndKillChain(); });
    CallGuarded(*this, [this] { battle.analytic.ReporterMissionProgress(); });
    GetBattlePages().ShowResult(isWon, &AllAbility::Reset);
}

/// Whoever closes the game while a revive is offered, or before the result has opened, has what the battle
/// brought.
void MapController::SettleBeforeLeaving() {
    if (isReviveOpen) EndBattle(false, 0);
    if (isFinal) ShowResult();
}
