#include "meta/board/window/MonopolyCellArea.h"

#include <algorithm>
#include <string>

#include "core/delog.h"
#include "core/sound/SoundManager.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/board/MonopolyMissionAndShopMono.h"
#include "meta/board/RedDot_MenuMonopolyEvnet_Root.h"
#include "meta/board/rules/BoardHero.h"
#include "meta/board/rules/BoardSeason.h"
#include "meta/board/rules/BoardShop.h"
#include "meta/board/window/BoardView.h"
#include "meta/board/window/MonopolyBattleViewMono.h"
#include "meta/board/window/MonopolyControlDiceViewMono.h"
#include "meta/board/window/ScoreStepBar.h"
#include "meta/heroes/roster/RoleMessagePopup.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

/// Keeps a button pressed during a turn, without greying it.
void Sink(Button& button, std::string_view look, bool isDown) {
    Object& node = button.GetObject();
    node.Get<Image>().SetSprite(std::string(look) + (isDown ? "_down" : ""));
    node.GetChild("face/content").Rect()->SetAnchoredPosition({0.0f, isDown ? -10.0f : 0.0f});
    button.pressedOffset = isDown ? 0.0f : 10.0f;
}

}  // namespace

// ---- Its life

void MonopolyCellArea::InitProperty() {
    turn.Init();
    board->Init(turn);
    scoreBar->InitProperty();
    turn.onPhase.Listen(*this, &MonopolyCellArea::OnPhase);
    turn.onRewards.Listen(*this, &MonopolyCellArea::ShowRewards);
    scoreBar->onClaimed.Listen(*this, &MonopolyCellArea::OnStepsClaimed);
    ButtonClickInit();
}

void MonopolyCellArea::ButtonClickInit() {
    backBtn->onClick.Listen(*this, &MonopolyCellArea::Hide);
    rollBtn->onClick.Listen(*this, &MonopolyCellArea::MoveStepsRoutineRandom);
    controlDiceBtn->onClick.Listen(*this, &MonopolyCellArea::OpenControlDiceView);
    buyDiceBtn->onClick.Listen(*this, &MonopolyCellArea::ShowBuyDiceView);
    detailInfo->onClick.Listen(*this, [] { GUIManager::Instance().ShowUI(UIName::MonopolyDetailInfo); });
    missionBtn->onClick.Listen(*this, [] {
        GUIManager::Instance().ShowUI<MonopolyMissionAndShopMono>(
            UIName::MonopolyMisssionAndShop, [](auto& page) { page.MissionButtonOnClicked(); });
    });
    ShikaBtn->onClick.Listen(*this, [] {
        GUIManager::Instance().ShowUI<RoleMessagePopup>(
            [](RoleMessagePopup& page) { page.SetRoleType(BoardHero::eventUnlockRole, 0); });
    });
}

void MonopolyCellArea::OnShow() {
    turn.PlaceToken(GetMonopolyPlayerData().cellIdx);
    board->OnShow();
    scoreBar->OnShow();
    ShowHoldings();
    SocialManager::Instance().LogEvent("Game_UI", "Monopoly_main");
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::monopolyMain);
}

void MonopolyCellArea::OnFrame() {
    turn.Pass(Time().delta);
    const bool areRewardsOnShow = UIManager::Instance().IsComing(UIName::PurchaseResultPopup);
    if (turn.IsIdle() && !areRewardsOnShow) BoardHero::UnlockIfComplete();
    // The cage's prize is saved before its dice have come to rest. The counter waits, so that it doesn't give
    // that away.
    if (turn.Phase() != TurnPhase::Battle && ReadHoldings() != shown) ShowHoldings();
    if (BoardSeason::IsOutOfSeason()) Hide();
}

void MonopolyCellArea::Hide() {
    if (AcceptInstructionsOrNot()) BaseWindow::Hide();
}

void MonopolyCellArea::OnClose() {
    turn.Finish();
    BaseWindow::OnClose();
}

// ---- Commands

void MonopolyCellArea::MoveStepsRoutineRandom() {
    if (!AcceptInstructionsOrNot()) return;
    if (!Test && GetMonopolyPlayerData().diceCount < 1) return ShowBuyDiceView();
    turn.Roll();
}

void MonopolyCellArea::OpenControlDiceView() {
    if (!AcceptInstructionsOrNot()) return;
    if (!Test && GetMonopolyPlayerData().controlDiceCount < 1)
        return GUIManager::Instance().ShowTipViewByI2("MonopolyBuyDiceWithGem");
    GUIManager::Instance().ShowUI<MonopolyControlDiceViewMono>(
        UIName::MonopolyControlDiceView,
        [self = Ref<MonopolyCellArea>(this)](auto& page) { page.monopolyCellArea = self; });
}

void MonopolyCellArea::MoveFixedStepsRoutine(int step, bool isNeedRoll, bool isControl) {
    if (!isNeedRoll) return turn.MoveSteps(step);
    turn.RollControlled(step, isControl ? BoardTurn::Die::Control : BoardTurn::Die::Free);
}

void MonopolyCellArea::ShowBuyDiceView() {
    if (BoardShop::DiceLeft() < 1) return GUIManager::Instance().ShowTipViewByI2("MonopolyDiceBuyMax");
    GUIManager::Instance().ShowUI(UIName::MonopolyDiceBuy);
}

void MonopolyCellArea::RefreshBtnCalled() {
    if (AcceptInstructionsOrNot()) turn.RefreshCells();
}

void MonopolyCellArea::CheckBtn() {
    ReturnRewards = turn.cells.SimulateRolls(rollCount);
    board->OnShow();
    for (const ShowRewardData& sum : ReturnRewards)
        delog::Log(std::string(NameOf(sum.rewardType)) + " " + std::to_string(sum.rdKey) + ": " +
                   std::to_string(sum.rdValue));
}

void MonopolyCellArea::TestMoveToNextRoutine() {
    board->MoveToNextCell();
}

// ---- What it shows

MonopolyCellArea::Holdings MonopolyCellArea::ReadHoldings() {
    const MonopolyData& save = GetMonopolyData();
    return {save.monopolyPlayerData.diceCount, save.monopolyPlayerData.controlDiceCount, save.roleClipNum,
            BoardHero::IsOwned(), save.isGuideOver};
}

void MonopolyCellArea::ShowHoldings() {
    constexpr int needed = BoardHero::ROLEUNLOCKNEEDCLIPS;
    shown = ReadHoldings();
    diceText->SetText("X" + std::to_string(shown.dice));
    controlDiceText->SetText("X" + std::to_string(shown.controlDice));
    shiKaSlider->SetValue(static_cast<float>(shown.clips) / needed);
    if (shown.hasHero) {
        shikaProgressText->SetTerm("MonopolyGained");
    } else {
        shikaProgressText->SetText(std::to_string(std::min(shown.clips, needed)) + "/" +
                                   std::to_string(needed));
    }
    guideHandObj->SetActive(!shown.isGuideOver);
    RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot();
}

void MonopolyCellArea::OnPhase(TurnPhase phase) {
    Sink(*rollBtn, "interface/kit/button_primary", phase != TurnPhase::Idle);
    Sink(*controlDiceBtn, "interface/kit/button_secondary", phase != TurnPhase::Idle);
    if (phase == TurnPhase::Refreshing) PlayFlyRoleClip(1);
    if (phase == TurnPhase::Battle) OpenBattle();
}

void MonopolyCellArea::OpenBattle() {
    GUIManager::Instance().ShowUI<MonopolyBattleViewMono>(UIName::MonopolyBattle,
                                                          [self = Ref<MonopolyCellArea>(this)](auto& page) {
                                                              page.onClose = [self] {
                                                                  if (self) self->turn.EndBattle();
                                                              };
                                                          });
}

/// Lets score fly to its counter, and shows everything else in the rewards' window.
void MonopolyCellArea::ShowRewards(const Receipt& receipt) {
    Receipt others{true, {}};
    int score = 0;
    for (const ShowRewardData& reward : receipt.rewards) {
        if (reward.rewardType == ShowRewardType::MonopolyScore) {
            score += reward.rdValue;
        } else {
            others.rewards.push_back(reward);
        }
    }
    PlayFlyScore(score);
    others.Show();
}

void MonopolyCellArea::OnStepsClaimed(const ScoreSteps::Claim& claim) {
    ShowRewards(claim.receipt);
    PlayFlyRoleClip(claim.clipCount);
}

void MonopolyCellArea::PlayFlyScore(int num) {
    PlayFly(*flyHatParticle, num);
}

void MonopolyCellArea::PlayFlyRoleClip(int num) {
    PlayFly(*flyRoleClipParticle, num);
}

void MonopolyCellArea::PlayFly(ParticleSystem& flight, int num) {
    if (num < 1) return;
    flight.GetObject().SetPosition(board->TokenPosition());
    flight.bursts = {{0.0f, num}};
    flight.Stop();
    flight.Play();
    SoundManager::Instance().PlaySound(SoundDefine::Monopoly_Score);
}
