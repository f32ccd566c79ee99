#include "meta/board/rules/BoardTurn.h"

#include <algorithm>
#include <utility>

#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "engine/base/Log.h"
#include "meta/board/rules/DiceBattle.h"
#include "meta/board/rules/OpenTurn.h"

namespace {

constexpr float CHECKWAITTIME = 0.18f;

struct PhaseLength {
    TurnPhase phase;
    float seconds;
};
constexpr auto PhaseLengths = std::to_array<PhaseLength>({
    {TurnPhase::Rolling, 0.8f},
    {TurnPhase::Stepping, 0.48f},
    {TurnPhase::Refreshing, 35.0f / 60.0f + 0.514f},  // prizes turn over one frame apart, then rest
    {TurnPhase::Checking, CHECKWAITTIME},
    {TurnPhase::TurningSign, 0.7f},
    {TurnPhase::StartingCar, 0.6f},
    {TurnPhase::Sliding, 0.4f},
    {TurnPhase::StoppingCar, 0.7f + CHECKWAITTIME},
    {TurnPhase::Locking, 1.0f},
});

}  // namespace

void BoardTurn::Init() {
    cells.Load();
    PlaceToken(GetMonopolyPlayerData().cellIdx);
}

void BoardTurn::PlaceToken(int cell) {
    if (!IsIdle()) return;
    cellIdxCache = cell >= 0 && cell < BoardCells::Count ? cell : BoardCells::StartCell;
    onRouteSignCell = BoardCells::Get(cellIdxCache).cellType == CellType::RouteSign;  // it has stopped there
}

void BoardTurn::FinishInterrupted() {
    const std::optional<OpenTurn> open = OpenTurn::Find();
    if (!open) return;
    BoardTurn turn;
    turn.cells.Load();
    turn.PlaceToken(open->cell);
    turn.onRouteSignCell = open->isSignTurned;
    if (open->throwsMade > 0) return turn.ThrowUnseen(open->throwsMade);
    turn.MoveSteps(std::min(open->stepsLeft, DieFaces));
    turn.Finish();
}

// ---- Commands

void BoardTurn::Roll() {
    RollControlled(0, Die::Plain);
}

void BoardTurn::RollControlled(int steps, Die rolled) {
    if (!IsIdle()) return;
    die = rolled;
    stepNum = steps;
    Enter(TurnPhase::Rolling);
}

void BoardTurn::MoveSteps(int steps) {
    if (!IsIdle()) return;
    stepNum = steps;
    GoOn();
}

void BoardTurn::EndBattle() {
    if (phase != TurnPhase::Battle) return;
    OpenTurn::Close();
    Enter(TurnPhase::Idle);
}

// ---- Time

float BoardTurn::SecondsOf(TurnPhase phase) {
    const auto length = std::ranges::find(PhaseLengths, phase, &PhaseLength::phase);
    return length == PhaseLengths.end() ? 0.0f : length->seconds;
}

float BoardTurn::Share() const {
    const float length = SecondsOf(phase);
    return length > 0.0f ? std::min(phaseSeconds / length, 1.0f) : 1.0f;
}

void BoardTurn::Pass(float seconds) {
    if (IsIdle() || phase == TurnPhase::Battle) return;
    phaseSeconds += seconds;
    if (phaseSeconds >= SecondsOf(phase)) EndPhase();
}

void BoardTurn::Finish() {
    if (IsIdle()) return;
    isHurried = true;
    while (!IsIdle())
        EndPhase();
    isHurried = false;
    onPhase(phase);
}

void BoardTurn::Enter(TurnPhase next) {
    phase = next;
    phaseSeconds = 0.0f;
    if (!isHurried) onPhase(phase);
}

void BoardTurn::EndPhase() {
    switch (phase) {
        case TurnPhase::Rolling:
            return EndRoll();
        case TurnPhase::Stepping:
            return EndStep();
        case TurnPhase::Refreshing:
            return stepNum > 0 ? GoOn() : Enter(TurnPhase::Idle);
        case TurnPhase::Checking:
            return CheckCell();
        case TurnPhase::StartingCar:
            targetCell = BoardCells::WayOfSlide(cellIdxCache).back();
            return Enter(TurnPhase::Sliding);
        case TurnPhase::Sliding:
            return EndSlide();
        case TurnPhase::Locking:
            return isHurried ? ThrowUnseen() : Enter(TurnPhase::Battle);
        case TurnPhase::Idle:
        case TurnPhase::TurningSign:
        case TurnPhase::StoppingCar:
            return Enter(TurnPhase::Idle);
        case TurnPhase::Battle:
            return EndBattle();
    }
}

// ---- The move

void BoardTurn::EndRoll() {
    PlayerData& player = PlayerData::Instance();
    // The caller has checked that the player owns a die. Here they may own none, because designers test
    // without dice.
    if (die == Die::Plain) {
        stepNum = DrawDieFace();
        static_cast<void>(player.MinusMonopolyDice(1, DTLogEvent::monopolydice_spend_source::none));
        GetMonopolyData().isGuideOver = true;
    } else if (die == Die::Control) {
        static_cast<void>(
            player.MinusMonopolyControlDice(1, DTLogEvent::monopolydice_spend_source::monoPolyEvent));
    }
    onRolled(stepNum);
    GoOn();
}

void BoardTurn::KeepOpen() const {
    OpenTurn{cellIdxCache, stepNum, onRouteSignCell}.Keep();
}

void BoardTurn::GoOn() {
    KeepOpen();
    if (stepNum < 1) {
        GetMonopolyPlayerData().cellIdx = cellIdxCache;
        return Enter(TurnPhase::Checking);
    }
    const MonopolyCellDefine& cell = BoardCells::Get(cellIdxCache);
    targetCell = std::exchange(onRouteSignCell, false) ? cell.branch : cell.next;
    Enter(TurnPhase::Stepping);
}

void BoardTurn::EndStep() {
    cellIdxCache = targetCell;
    --stepNum;
    if (!isHurried) onStepEnd();
    cellIdxCache == BoardCells::StartCell&& stepNum > 0 ? RefreshCells() : GoOn();
}

void BoardTurn::RefreshCells() {
    if (stepNum > 0) KeepOpen();
    ++GetMonopolyData().roleClipNum;
    cells.RefreshCellItems(true);
    Enter(TurnPhase::Refreshing);
}

// ---- What the cells do

void BoardTurn::CheckCell() {
    PlayerData::Instance().Save();
    const CellType type = BoardCells::Get(cellIdxCache).cellType;
    if (type != CellType::ToTheEnd && type != CellType::Battle) OpenTurn::Close();  // these give prizes later
    switch (type) {
        case CellType::StartOrEnd:
            return RefreshCells();
        case CellType::Item:
            SendCellReward();
            return Enter(TurnPhase::Idle);
        case CellType::RouteSign:
            onRouteSignCell = true;
            return Enter(TurnPhase::TurningSign);
        case CellType::ToTheEnd:
            return Enter(TurnPhase::StartingCar);
        case CellType::Battle:
            return Enter(TurnPhase::Locking);
        case CellType::none:
            LogError("CheckCell TypeError");
            return Enter(TurnPhase::Idle);
    }
}

void BoardTurn::SendCellReward() {
    const ShowRewardData* reward = cells.FindReward(cellIdxCache);
    if (reward) onRewards(Settle({.source = DTLogEvent::common_source::monopolyEvent, .rewards = {*reward}}));
}

void BoardTurn::EndSlide() {
    std::vector<ShowRewardData> passed;
    for (const int id : BoardCells::WayOfSlide(cellIdxCache)) {
        if (const ShowRewardData* reward = cells.FindReward(id)) passed.push_back(*reward);
    }
    cellIdxCache = targetCell;
    OpenTurn::Close();
    onRewards(Settle({.source = DTLogEvent::common_source::monopolyEvent,
                      .rewards = Tools::FormatRewards(passed),
                      .mark = [this] { GetMonopolyPlayerData().cellIdx = cellIdxCache; }}));
    Enter(TurnPhase::StoppingCar);
}

/// Throws the dice for a player who has left the board in the cage, so that they don't lose their chance.
void BoardTurn::ThrowUnseen(int throwsMade) {
    DiceBattle battle;
    battle.nowChallengeTime -= throwsMade;
    while (!battle.IsOver())
        battle.Throw();
    OpenTurn::Close();
    if (battle.prize) onRewards(battle.prize);
    Enter(TurnPhase::Idle);
}
