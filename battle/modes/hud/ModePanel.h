#pragma once

#include "ui/pages/BaseWindow.h"

class GameView;

/// What one mode adds to the battle's page: the root of the template that `GameModeBase::HudPanel` names.
class ModePanel : public BaseWindow {
public:
    virtual void InitUI(GameView& gameView) = 0;
    /// A touch elsewhere closes what explains something.
    virtual void OnScreenTouch() {}
};
