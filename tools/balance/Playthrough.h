#pragma once

#include "tools/balance/Players.h"

/// What came out of one battle.
struct Outcome {
    bool isWin = false;
    int hearts = 0;
    int stars = 0;
    int wavesBegun = 0;
    int waves = 0;
    float minutes = 0.0f;           // of game time
    double processorSeconds = 0.0;  // that it took
};

/// A new player who has won the levels before this one plays it to its end.
Outcome PlayLevel(int level, ScriptedPlayer& player, std::uint64_t seed);
