#pragma once

#include "engine/time/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

class BoardCells;
struct MonopolyCellDefine;

/// A cell of the board: what kind it is, and the prize that lies on it.
class MonopolyCellMono final : public BaseWindow {
public:
    void Init(const BoardCells& board, const MonopolyCellDefine& define);
    void UpdateCellState();
    /// Turns the cell over. It comes up with its new prize.
    void Flip(float delay);
    /// Lets the cell sink for a moment as the token lands.
    void Bump();
    /// Turns the sign's arrow down to the way through the middle, or back to the left.
    void TurnArrow(bool isDown);
    /// Shows the car that waits on the slide.
    void ShowCar(bool isThere);

    void OnDisable() override { motion.Complete(); }

private:
    const BoardCells* cells = nullptr;
    int id = 0;
    bool isArrowDown = false;
    Tween motion;

    Ref<Image> Frame, RewardNode, sign;
    Ref<Object> RouteSignNode, ToTheEndNode;
    Ref<Text> DebugText;

    FIELDS(MonopolyCellMono, Frame, RewardNode, sign, RouteSignNode, ToTheEndNode, DebugText);
};
REGISTER_COMPONENT(MonopolyCellMono);
