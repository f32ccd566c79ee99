#include "meta/board/window/BoardView.h"

#include <cmath>
#include <numbers>
#include <ranges>
#include <utility>
#include <vector>

#include "core/sound/SoundManager.h"
#include "engine/ui/RectTransform.h"
#include "meta/board/window/BoardDie.h"
#include "meta/board/window/MonopolyCellMono.h"
#include "meta/board/window/MonopolyPlayerMono.h"
#include "ui/pages/Rows.h"

namespace {

constexpr float CELLSIZEX = 110.0f;
constexpr float CELLSIZEY = 110.0f;
constexpr float MOVESPEED = 70.0f;

/// The middle of a cell, measured from the board's upper left corner.
Vec2 PlaceOfCell(int id) {
    const Vec2 place = BoardCells::Get(id).Place();
    return {(place.x + 0.5f) * CELLSIZEX, -(place.y + 0.5f) * CELLSIZEY};
}

constexpr auto AllCellIds = std::views::iota(0, BoardCells::Count);

}  // namespace

void BoardView::Init(BoardTurn& shownTurn) {
    turn = &shownTurn;
    InitCells();
    InitWayMarks();
    shownTurn.onPhase.Listen(*this, &BoardView::ShowPhase);
    shownTurn.onRolled.Listen(*die, &BoardDie::ShowFace);
    shownTurn.onStepEnd.Listen(*this, &BoardView::OnStepEnd);
}

void BoardView::InitCells() {
    FillRows<MonopolyCellMono>(*CellAreaObj, AllCellIds, [this](MonopolyCellMono& cell, int id) {
        cell.GetObject().Rect()->SetAnchoredPosition(PlaceOfCell(id));
        cell.Init(turn->cells, BoardCells::Get(id));
    });
}

void BoardView::InitWayMarks() {
    std::vector<std::pair<int, int>> ways;
    for (const int id : AllCellIds) {
        const MonopolyCellDefine& cell = BoardCells::Get(id);
        ways.emplace_back(id, cell.next);
        if (cell.branch >= 0) ways.emplace_back(id, cell.branch);
    }
    FillRows(*wayMarks, ways, [](Object& mark, std::pair<int, int> way) {
        const Vec2 from = PlaceOfCell(way.first), to = PlaceOfCell(way.second);
        mark.Rect()->SetAnchoredPosition(Lerp(from, to, 0.5f));
        mark.SetLocalRotation(std::atan2(to.y - from.y, to.x - from.x) * 180.0f / std::numbers::pi_v<float>);
    });
}

void BoardView::OnShow() {
    Player->ShowHero();
    if (!turn->IsIdle()) return;
    for (const int id : AllCellIds)
        CellView(id).UpdateCellState();  // a turn may have ended while the window was closed
    ShowPhase(TurnPhase::Idle);
}

void BoardView::ShowPhase(TurnPhase phase) {
    using enum TurnPhase;
    Player->ShowPhase(phase);
    Player->StandAt(PlaceOfCell(turn->Cell()));
    for (const int id : AllCellIds) {
        CellView(id).ShowCar(!IsCarPhase(phase));
        if (BoardCells::Get(id).cellType == CellType::RouteSign) CellView(id).TurnArrow(turn->IsSignTurned());
    }
    if (phase == Refreshing) FlipPrizes();
    if (phase == TurningSign) SoundManager::Instance().PlaySound(SoundDefine::Monopoly_RouteSign);
    if (phase == Rolling) {
        die->Roll(BoardTurn::SecondsOf(Rolling), turn->RolledDie() == BoardTurn::Die::Control);
        SoundManager::Instance().PlaySound(SoundDefine::Monopoly_Dice);
    }
}

void BoardView::OnLateFrame() {
    if (!turn) return;
    const Vec2 from = PlaceOfCell(turn->Cell()), to = PlaceOfCell(turn->TargetCell());
    if (turn->Phase() == TurnPhase::Stepping) Player->ShowHop(from, to, turn->Share());
    if (turn->Phase() == TurnPhase::Sliding) Player->ShowSlide(from, to, turn->Share());
}

void BoardView::FlipPrizes() {
    float delay = 0.0f;
    for (const int id : AllCellIds) {
        if (BoardCells::Get(id).cellType != CellType::Item) continue;
        CellView(id).Flip(delay);
        delay += 1.0f / 60.0f;
    }
}

void BoardView::OnStepEnd() {
    CellView(turn->Cell()).Bump();
    SoundManager::Instance().PlaySound(SoundDefine::Monopoly_Step);
}

Vec2 BoardView::TokenPosition() const {
    return CellView(turn->Cell()).GetObject().Position();
}

Routine BoardView::MoveToNextCell() {
    const int next = BoardCells::Get(turn->Cell()).next;
    const Vec2 from = PlaceOfCell(turn->Cell()), to = PlaceOfCell(next);
    for (float way = 0.0f; way < CELLSIZEX; way += MOVESPEED * Time().realDelta) {
        Player->StandAt(Lerp(from, to, way / CELLSIZEX));
        co_await NextFrame();
    }
    Player->StandAt(to);
    turn->PlaceToken(next);
}

MonopolyCellMono& BoardView::CellView(int id) const {
    return CellAreaObj->Child(static_cast<std::size_t>(id)).Get<MonopolyCellMono>();
}
