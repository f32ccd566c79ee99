#pragma once

#include <optional>

#include "engine/base/Describe.h"

/// What is left of a turn whose die is spent. It lies beside the save and is written together with it, so
/// that the start after a kill can give what the turn still owed.
struct OpenTurn {
    int cell = 0;
    int stepsLeft = 0;
    bool isSignTurned = false;
    int throwsMade = 0;  // in the cage

    static std::optional<OpenTurn> Find();
    void Keep() const;
    /// Before the last prize is given.
    static void Close();

    FIELDS(OpenTurn, cell, stepsLeft, isSignTurned, throwsMade);
};
