#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// Five level numbers in a row, moved by two arrows. The home window keeps it hidden, because levels are
/// chosen on the map.
class LevelSelector final : public BaseWindow {
public:
    int LevelSelectNum() const { return levelSelectNum; }

    void OnCreate() override;

private:
    void Move(int step);
    void ShowNumbers();

    int levelSelectNum = 1;  // the one in the middle
    int levelMaxNum = 10;
    int progress = 0;  // how many are won

    Ref<Object> levelList;
    Ref<Button> arrowLeft;
    Ref<Button> arrowRight;

    FIELDS(LevelSelector, levelList, arrowLeft, arrowRight);
};
REGISTER_COMPONENT(LevelSelector);
