#pragma once

#include <vector>

#include "data/rewards/Deal.h"
#include "engine/base/Signal.h"
#include "meta/board/rules/BoardCells.h"

enum class TurnPhase {
    Idle,
    Rolling,
    Stepping,    // once for each cell
    Refreshing,  // at the flag the prizes turn over
    Checking,    // a breath before the cell acts
    TurningSign,
    StartingCar,
    Sliding,
    StoppingCar,
    Locking,
    Battle,  // lasts until `EndBattle`
};

constexpr bool IsCarPhase(TurnPhase phase) {
    return phase == TurnPhase::StartingCar || phase == TurnPhase::Sliding || phase == TurnPhase::StoppingCar;
}

/// A turn on the board, from the roll to what the last cell does. It knows no page: each phase lasts its
/// time, and the window shows what it is told. The saved cell changes only when a move has ended.
class BoardTurn {
public:
    enum class Die { Plain, Control, Free };

    /// As the phase begins.
    Signal<TurnPhase> onPhase;
    Signal<int> onRolled;
    Signal<> onStepEnd;
    /// What the player has got; it is saved by then.
    Signal<const Receipt&> onRewards;

    /// Lays out the prizes and puts the token on its saved cell.
    void Init();
    /// Between two turns; on the start for a cell that there isn't. Saves nothing.
    void PlaceToken(int cell);

    // Nothing happens unless it is idle. The die is spent when it comes to rest.
    void Roll();
    void RollControlled(int steps, Die die = Die::Control);
    void MoveSteps(int steps);

    /// As at the flag: a piece of the hero, and new prizes.
    void RefreshCells();

    void Pass(float seconds);
    void EndBattle();
    /// Plays the rest of the turn at once. Of its phases only the last, `Idle`, is told.
    void Finish();
    /// For the start: does the same with a turn in which the game was killed.
    static void FinishInterrupted();

    TurnPhase Phase() const { return phase; }
    bool IsIdle() const { return phase == TurnPhase::Idle; }
    /// How much of the phase is over, 0 to 1.
    float Share() const;
    static float SecondsOf(TurnPhase phase);
    Die RolledDie() const { return die; }
    /// Where the token is, or comes from.
    int Cell() const { return cellIdxCache; }
    /// Where a step or the slide leads.
    int TargetCell() const { return targetCell; }
    /// The token has stopped on the sign, and will take the way through the middle.
    bool IsSignTurned() const { return onRouteSignCell; }

    BoardCells cells;

private:
    void Enter(TurnPhase next);
    void EndPhase();
    void EndRoll();
    void KeepOpen() const;
    void GoOn();
    void EndStep();
    void CheckCell();
    void SendCellReward();
    void EndSlide();
    void ThrowUnseen(int throwsMade = 0);

    TurnPhase phase = TurnPhase::Idle;
    float phaseSeconds = 0.0f;
    Die die = Die::Plain;
    int cellIdxCache = BoardCells::StartCell;
    int targetCell = BoardCells::StartCell;
    int stepNum = 0;  // still to go
    bool onRouteSignCell = false;
    bool isHurried = false;
};
