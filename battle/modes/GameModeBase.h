#pragma once

#include "battle/UnitDeathReason.h"

class Unit;

/// The rules of a kind of battle.
class GameModeBase {
public:
    virtual ~GameModeBase() = default;
    /// Pays for a dead unit, in blood stones and whatever else the mode has.
    virtual void KillUnitEarn(Unit& /*unit*/, UnitDeathReason /*reason*/) {}
};
