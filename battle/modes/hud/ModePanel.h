#pragma once

#include "ui/pages/BaseWindow.h"

class GameView;

/// What one mode adds to the battle's page: the root of the template that `GameModeBase::HudPanel` names.
class ModePanel : public BaseWindow {
public:
    virtual void InitUI(GameView& gameView) = 0;
    /// Called for a touch elsewhere, which closes explanations.
    virtual void OnScreenTouch() {}
};
