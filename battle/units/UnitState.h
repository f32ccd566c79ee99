#pragma once

#include "engine/base/EnumNames.h"

/// What a unit does at present.
enum class UnitState {
    Idle,
    Move,
    Knock,  // pushed, until it has come to rest
    Attack,
    Fall,  // into lava or water; counts as dead
    BlowUp,
    Cooldown,
    Dizziness,
    Freeze,
    SkillRelease,
    Fear,
    Invincible,
    BeControll  // a skill holds the unit and moves it
};
ENUM_NAMES(UnitState, Idle, Move, Knock, Attack, Fall, BlowUp, Cooldown, Dizziness, Freeze, SkillRelease,
           Fear, Invincible, BeControll);
