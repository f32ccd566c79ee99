#pragma once

#include <optional>

#include "engine/base/Describe.h"

/// The rest of a turn whose die is already spent. It is stored beside the save and written together with it.
/// When the game is killed during a turn, the next start can so give what the turn still owed.
struct OpenTurn {
    int cell = 0;
    int stepsLeft = 0;
    bool isSignTurned = false;
    int throwsMade = 0;  // throws of the dice in the cage

    static std::optional<OpenTurn> Find();
    void Keep() const;
    /// Called before the last prize is given, so that it can't be given twice.
    static void Close();

    FIELDS(OpenTurn, cell, stepsLeft, isSignTurned, throwsMade);
};
