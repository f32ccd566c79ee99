#pragma once

#include "engine/base/Math.h"
#include "engine/time/Tasks.h"
#include "meta/board/rules/BoardTurn.h"
#include "ui/pages/BaseWindow.h"

class BoardDie;
class MonopolyCellMono;
class MonopolyPlayerMono;

/// The felt with its cells, the token and the die. It only shows a `BoardTurn`, and decides nothing.
class BoardView final : public BaseWindow {
public:
    /// The turn must outlive this view.
    void Init(BoardTurn& shownTurn);
    void OnShow() override;
    void OnLateFrame() override;
    /// The token's place in world coordinates.
    Vec2 TokenPosition() const;
    /// For designers: moves the token slowly to the next cell, which does nothing then.
    Routine MoveToNextCell();

private:
    void InitCells();
    void InitWayMarks();
    void ShowPhase(TurnPhase phase);
    void FlipPrizes();
    void OnStepEnd();
    MonopolyCellMono& CellView(int id) const;

    BoardTurn* turn = nullptr;

    Ref<Object> CellAreaObj, wayMarks;
    Ref<MonopolyPlayerMono> Player;
    Ref<BoardDie> die;

    FIELDS(BoardView, CellAreaObj, wayMarks, Player, die);
};
REGISTER_COMPONENT(BoardView);
