#pragma once

#include <vector>

#include "data/rewards/Deal.h"
#include "engine/base/CallBack.h"
#include "meta/board/rules/BoardCells.h"

enum class TurnPhase {
    Idle,
    Rolling,
    Stepping,    // once for each cell
    Refreshing,  // the prizes turn over when the token reaches the flag
    Checking,    // a short wait before the cell acts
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

/// A turn on the board, from the roll to what the last cell does. It knows no page: each phase takes a fixed
/// time, and the window follows the signals. The saved cell changes only when a move has ended.
class BoardTurn {
public:
    enum class Die { Plain, Control, Free };

    /// Sent when a phase begins.
    CallBack<TurnPhase> onPhase;
    CallBack<int> onRolled;
    CallBack<> onStepEnd;
    /// Sent with what the player has got, which is saved by then.
    CallBack<const Receipt&> onRewards;

    /// Lays out the prizes and puts the token on its saved cell.
    void Init();
    /// Moves the token between two turns. An unknown cell stands for the start. Saves nothing.
    void PlaceToken(int cell);

    // These do nothing during a turn. The die is spent when it comes to rest.
    void Roll();
    void RollControlled(int steps, Die die = Die::Control);
    void MoveSteps(int steps);

    /// Does what the flag does: gives a piece of the hero and draws new prizes.
    void RefreshCells();

    void Pass(float seconds);
    void EndBattle();
    /// Plays the rest of the turn at once. `onPhase` tells only the last phase, `Idle`.
    void Finish();
    /// Called when the game starts. Finishes a turn during which the game was killed.
    static void FinishInterrupted();

    TurnPhase Phase() const { return phase; }
    bool IsIdle() const { return phase == TurnPhase::Idle; }
    /// How much of the phase is over, from 0 to 1.
    float Share() const;
    static float SecondsOf(TurnPhase phase);
    Die RolledDie() const { return die; }
    /// The token's cell; while it moves, the one that it comes from.
    int Cell() const { return cellIdxCache; }
    /// The cell to which the step or the slide leads.
    int TargetCell() const { return targetCell; }
    /// Whether the token has stopped on the sign, so that its next step takes the way through the middle.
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
    int stepNum = 0;  // steps that are left
    bool onRouteSignCell = false;
    bool isHurried = false;
};
