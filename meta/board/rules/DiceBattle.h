#pragma once

#include "data/rewards/Deal.h"

constexpr int DieFaces = 6;
/// From 1.
int DrawDieFace();

/// A visit to the cage: up to three throws of two dice, and two alike win a control die. It costs nothing.
class DiceBattle {
public:
    static constexpr int MAXCHALLENGETIMES = 3;

    /// What it wins is saved at once.
    void Throw();
    bool IsOver() const { return prize || nowChallengeTime < 1; }

    int nowChallengeTime = MAXCHALLENGETIMES;  // throws left
    int diceOne = -1;
    int diceTwo = -1;
    Receipt prize;
};
