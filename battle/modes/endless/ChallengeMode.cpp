#include "battle/modes/endless/ChallengeMode.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <utility>

#include "battle/map/controller/MapController.h"
#include "battle/map/waves/GameWaveList.h"
#include "battle/modes/rules/BattleResult.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/Globality.h"
#include "data/formulas/ModeBuff.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Guarded.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"

ChallengeMode::ChallengeMode() {
    ModeBuff::Reset();
}

ChallengeMode& ChallengeMode::Current() {
    return dynamic_cast<ChallengeMode&>(GameModeBase::Current());
}

ChallengeMode* ChallengeMode::Find() {
    return dynamic_cast<ChallengeMode*>(&GameModeBase::Current());
}

// ---- The beginning

BattleSetup ChallengeMode::ChooseLevel() {
    const int chosen = GameManager::Instance().challengeDifficultySelect;
    challengeData = DataManager::Instance().GetData<ChallengeModeSheet>(chosen);
    if (!challengeData) throw std::runtime_error("there is no challenge " + std::to_string(chosen));
    BattleSetup setup;
    setup.chapter = challengeData->Chapter;
    setup.mapFile = "map_base";
    setup.waveFile = challengeData->monster;
    setup.hasRandomWaves = true;
    return setup;
}

void ChallengeMode::Init() {
    MapController& battle = MapController::Instance();
    battle.MultiKillEvent += {this, &ChallengeMode::MultiKillEvent};
    battle.MultiKIllEndEvent += {this, &ChallengeMode::MultiKIllEndEvent};
    difficulty = Globality::difficulty;
    PlayerData& player = PlayerData::Instance();
    player.GenerateGradeCardDict();
    deck.Draw();
    ++player.data.IAP_LogEventData.endlessPlayCount[challengeData->id];
    DTLogEvent::Logendless_challenge_start();
}

void ChallengeMode::OnViewOver() {
    ShowMapCellPopup([this] { ShowWishingPool([this] { isReady = true; }); });
}

void ChallengeMode::OnGameStart() {
    difficulty = Globality::difficulty;
}

// ---- While it runs

void ChallengeMode::OnNextWave() {
    constexpr auto mapCellWaves = std::to_array({5, 10, 20, 30, 40, 50, 60, 70, 80, 90});
    const MapController& battle = MapController::Instance();
    const int wave = battle.waveNum + 1;
    if (std::ranges::count(mapCellWaves, wave) > 0 && wave != battle.waveMax) ShowMapCellPopup();
    if (wave % 5 == 0) RaiseDifficulty();
}

void ChallengeMode::RaiseDifficulty() {
    difficulty = std::min(difficulty + challengeData->dfBonus, challengeData->dfLimit);
    if (Globality::difficulty != challengeData->dfLimit)
        Globality::difficulty = difficulty;  // at the limit a surge is under way, and goes on
    expBonus += challengeData->EXPBonus;
    bsBonus += challengeData->BSBonus;
}

void ChallengeMode::MultiKillEvent(int num) {
    if (num >= challengeData->multiKillCount) Globality::difficulty = challengeData->dfLimit;
}

void ChallengeMode::MultiKIllEndEvent(int) {
    Globality::difficulty = difficulty;
}

void ChallengeMode::KillUnitEarn(Unit& unit, UnitDeathReason reason) {
    const int earned = ShowKillReward(unit);
    GameManager::Instance().bloodStone +=
        unit.Type() == UnitType::Nobility ? earned : RoundHalfEven(bsBonus * static_cast<float>(earned));
    if (reason == UnitDeathReason::EnterPortal) return;
    buffs.AddExp(RoundHalfEven(expBonus * static_cast<float>(unit.unitSheet->ChallengeEXP)));
    MatchExpBar();
}

void ChallengeMode::MatchExpBar() {
    if (GameManager::Instance().GameRunning() && buffs.MatchLevel()) ShowBuffView();
}

// ---- Traps are cards

std::vector<TrapType> ChallengeMode::TrapsOfBattle() const {
    std::vector<TrapType> traps;
    for (const auto& [trap, count] : GameManager::Instance().challengeCardBag)
        traps.push_back(trap);
    return traps;
}

int ChallengeMode::TrapPrice(TrapType trap) const {
    return WishingPoolOffer::CardsOf(trap);
}

bool ChallengeMode::CanPayTrap(TrapType trap) const {
    return WishingPoolOffer::CardsOf(trap) > 0;
}

void ChallengeMode::PayTrap(TrapType trap, int) {
    GameManager::Instance().ConsumeCardBag(trap, 1);
}

int ChallengeMode::TrapWorth(TrapType trap) const {
    return GameManager::CardPrice(trap);
}

// ---- Map pieces

void ChallengeMode::ShowMapCellPopup(FollowUp onConfirm) {
    GameManager& game = GameManager::Instance();
    if (game.GameState() == GameStateStruct::Over || piecePause) return;
    if (deck.Offer().empty()) {
        if (onConfirm) onConfirm();
        return;
    }
    piecePause = game.HoldPause();
    CloseWishingPool();
    afterPiece = std::move(onConfirm);
    gameStateBackup = game.GameState();
    game.SetGameState(GameStateStruct::MapChange);
    deck.BeginChoice();
    Interrupt(UIName::MapCellPopup);
}

void ChallengeMode::SelectPiece(std::size_t index) {
    if (!IsChoosingPiece() || index >= deck.Offer().size()) return;
    mcc.AddMapCell(deck.Offer()[index]);
    GUIManager::Instance().CloseUI(UIName::MapCellPopup);
}

void ChallengeMode::UndoPiece() {
    if (!piecePause || !mcc.Waiting()) return;
    mcc.UndoChange();
    GUIManager::Instance().ShowUI(UIName::MapCellPopup);
}

void ChallengeMode::ConfirmPiece() {
    if (!piecePause || !mcc.Waiting()) return;
    const MapCellSheet& row = *mcc.Waiting()->mapCellSheet;
    mcc.ConfirmChange();
    ChangeOver();
    SoundManager::Instance().PlaySound(SoundDefine::challengeMode_selectTile);
    DTLogEvent::Logendless_challenge_ing(DTLogEvent::endless_challenge_ing::block_select, {row.name});
    ChallengeRun::Report("VD_MapCellnameID" + row.name + "_times");
    AchievementSystem::InnerFightActionLogicStruct action;
    action.innerFightActionType = AchievementSystem::InnerFightActionType::challengeBlockSelect;
    action.blockId = row.id;
    AchievementSystem::CheckAchievements(LogicType::innerFightAction, action);
}

void ChallengeMode::ChangeOver() {
    GameManager& game = GameManager::Instance();
    game.SetGameState(gameStateBackup);
    piecePause = {};
    if (const FollowUp followUp = std::exchange(afterPiece, {})) followUp();
    if (!std::exchange(firstSelectBlock, false)) game.MatchToShowInterstitialAd(false);
    deck.Draw();
}

// ---- The pool and the buffs

void ChallengeMode::ShowWishingPool(FollowUp onConfirm) {
    poolPause = GameManager::Instance().HoldPause();
    pool.Open();
    if (onConfirm) afterPool = std::move(onConfirm);
    Interrupt(UIName::WishingPoolPanel);
}

void ChallengeMode::CloseWishingPool() {
    GUIManager::Instance().CloseUI(UIName::WishingPoolPanel);
    OnPoolClosed();  // a page that is still loading tells it too late, and without pages nobody does
}

void ChallengeMode::OnPoolClosed() {
    poolPause = {};
    if (const FollowUp followUp = std::exchange(afterPool, {})) followUp();
}

void ChallengeMode::ShowBuffView() {
    buffs.Draw();
    if (!buffs.IsOwed()) return;
    buffPause = GameManager::Instance().HoldPause();
    Interrupt(UIName::ChallengeModeBuffPopup);
}

void ChallengeMode::PickBuff(std::size_t index) {
    buffs.Pick(index);
    if (buffs.IsOwed()) return;
    buffPause = {};
    GUIManager::Instance().CloseUI(UIName::ChallengeModeBuffPopup);
}

/// Opens a page over the battle. It closes the ring only when it has come, as the player may still open one
/// while it loads.
void ChallengeMode::Interrupt(UIName page) {
    GUIManager& pages = GUIManager::Instance();
    pages.ShowUI(page, [&pages](Object&) { pages.CloseUI(UIName::BuildingPopup); });
}

// ---- The end

void ChallengeMode::ReportRevive() const {
    const std::string number = std::to_string(challengeData->id);
    SocialManager::Instance().LogEvent("Game_resurrect", "ADresurrect_VendrelLv_" + number);
    SocialManager::Instance().LogEvent_DIC("game_resurrect", {{"vendrellv", number}});
}

/// Reckons the run's score and grants the chest that it has filled. There are no stars and no experience
/// here.
BattleResult ChallengeMode::Settle(bool isWin) {
    const MapController& battle = MapController::Instance();
    AllAbility::Reset();
    CallGuarded("a run's result", [&] {
        run.CalcScore(Truncate(GameManager::Instance().inGameTime), battle.battle.analytic.KillUnitCount,
                      battle.waveNum, GameWaveList::s_PreWave, isWin);
    });
    BattleResult result;
    result.isWin = isWin;
    return result;
}
