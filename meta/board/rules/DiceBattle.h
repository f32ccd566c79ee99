#pragma once

#include "data/rewards/Deal.h"

constexpr int DieFaces = 6;
/// Draws a number from 1 to 6.
int DrawDieFace();

/// A visit to the cage: up to three throws of two dice, free of charge. Two equal numbers win a control die.
class DiceBattle {
public:
    static constexpr int MAXCHALLENGETIMES = 3;

    /// Saves at once what the throw has won.
    void Throw();
    bool IsOver() const { return prize || nowChallengeTime < 1; }

    int nowChallengeTime = MAXCHALLENGETIMES;  // throws left
    int diceOne = -1;
    int diceTwo = -1;
    Receipt prize;
};
