#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Operations.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/BoardTurn.h"
#include "meta/board/rules/ScoreSteps.h"
#include "ui/pages/BaseWindow.h"

class BoardView;
class ScoreStepBar;

/// The window of the board event. It runs the turn, takes the player's commands and shows what they own. When
/// it closes during a turn, the rest of the turn is played at once.
class MonopolyCellArea final : public BaseWindow {
public:
    bool AcceptInstructionsOrNot() const { return turn.IsIdle(); }
    void MoveStepsRoutineRandom();
    void OpenControlDiceView();
    void MoveFixedStepsRoutine(int step, bool isNeedRoll, bool isControl);
    void ShowBuyDiceView();

    // For designers; no button calls these.
    void RefreshBtnCalled();
    /// Fills `ReturnRewards` with what `rollCount` rolls would bring, and writes it to the log.
    void CheckBtn();
    void TestMoveToNextRoutine();
    OPERATIONS(MonopolyCellArea, RefreshBtnCalled, CheckBtn, TestMoveToNextRoutine);
    std::vector<ShowRewardData> ReturnRewards;

    void InitProperty() override;
    void OnShow() override;
    void OnFrame() override;
    /// Does nothing during a turn.
    void Hide() override;
    void OnClose() override;

private:
    /// The part of the save that the window shows.
    struct Holdings {
        int dice = -1;
        int controlDice = 0;
        int clips = 0;
        bool hasHero = false;
        bool isGuideOver = false;

        bool operator==(const Holdings&) const = default;
    };
    static Holdings ReadHoldings();

    void ButtonClickInit();
    void ShowHoldings();
    void OnPhase(TurnPhase phase);
    void OpenBattle();
    void ShowRewards(const Receipt& receipt);
    void OnStepsClaimed(const ScoreSteps::Claim& claim);
    void PlayFlyScore(int num);
    void PlayFlyRoleClip(int num);
    void PlayFly(ParticleSystem& flight, int num);

    BoardTurn turn;
    Holdings shown;

    bool Test = false;  // lets designers roll without dice
    int rollCount = 100;
    Ref<BoardView> board;
    Ref<ScoreStepBar> scoreBar;
    Ref<Button> backBtn, detailInfo, ShikaBtn, buyDiceBtn, controlDiceBtn, rollBtn, missionBtn;
    Ref<Text> diceText, controlDiceText, shikaProgressText;
    Ref<Slider> shiKaSlider;
    Ref<Object> guideHandObj;
    Ref<ParticleSystem> flyHatParticle, flyRoleClipParticle;

    FIELDS(MonopolyCellArea, Test, rollCount, board, scoreBar, backBtn, detailInfo, ShikaBtn, buyDiceBtn,
           controlDiceBtn, rollBtn, missionBtn, diceText, controlDiceText, shikaProgressText, shiKaSlider,
           guideHandObj, flyHatParticle, flyRoleClipParticle);
};
REGISTER_COMPONENT(MonopolyCellArea);
