#pragma once

#include "core/state/GameMode.h"
#include "tools/balance/Players.h"

/// What came out of one battle.
struct Outcome {
    bool isWin = false;
    int hearts = 0;
    int stars = 0;
    std::int64_t prize = 0;  // gold; of an endless run, the score
    int wavesBegun = 0;
    int waves = 0;
    float minutes = 0.0f;           // of game time
    double processorSeconds = 0.0;  // that it took
};

/// A player with the cards that he would have by then plays to its end: a level of the campaign, or a
/// difficulty of another mode; both from 1.
Outcome PlayLevel(GameMode mode, int number, ScriptedPlayer& player, std::uint64_t seed);
