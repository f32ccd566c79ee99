#pragma once

#include "battle/UnitDeathReason.h"

class Unit;

/// What is different from mode to mode: what a kill pays, what a wave brings, when it is over.
class GameModeBase {
public:
    virtual ~GameModeBase() = default;
    /// At the end of the battle's start.
    virtual void Init() {}
    /// In each frame.
    virtual void Update() {}
    virtual void OnNextWave() {}
    /// Pays for a death, whatever the mode pays.
    virtual void KillUnitEarn(Unit&, UnitDeathReason) {}
};
