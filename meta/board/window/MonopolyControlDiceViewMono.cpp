#include "meta/board/window/MonopolyControlDiceViewMono.h"

#include <ranges>
#include <string>

#include "engine/ui/Button.h"
#include "meta/board/rules/BoardSeason.h"
#include "meta/board/rules/DiceBattle.h"
#include "meta/board/window/MonopolyCellArea.h"
#include "ui/pages/Rows.h"

void MonopolyControlDiceViewMono::InitProperty() {
    closeBtn->onClick.Listen(*this, &BaseWindow::Hide);
    FillRows(*faces, std::views::iota(1, DieFaces + 1), [this](Object& face, int steps) {
        face.name = "button" + std::to_string(steps);
        face.Get<Image>("die").SetSprite("treasure/board/control_" + std::to_string(steps));
        face.Get<Button>().onClick.Listen(*this, &MonopolyControlDiceViewMono::Choose, steps);
    });
}

void MonopolyControlDiceViewMono::OnFrame() {
    if (BoardSeason::IsOutOfSeason()) Hide();
}

void MonopolyControlDiceViewMono::Choose(int steps) {
    if (monopolyCellArea) monopolyCellArea->MoveFixedStepsRoutine(steps, true, true);
    Hide();
}
