#pragma once

#include "core/boot/GameLoader.h"
#include "ui/pages/BaseWindow.h"

struct BattleResult;

/// A page that closes a battle. What it shows is already in the save.
class ResultView : public BaseWindow {
public:
    virtual void Init(const BattleResult& finished) = 0;

protected:
    /// Leads to the scene once, however often a button is tapped.
    void Leave(SceneName scene);

    bool isClose = false;  // the player is leaving
};
