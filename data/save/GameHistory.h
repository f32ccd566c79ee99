#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Describe.h"

/// What was done in a game, and whose it is. Two copies of a game are compared by this, not by what came of
/// it: a purse that was spent is no sign of an older game.
///
/// Each new player, and each device that takes a game over, goes on in a line of its own. So no two copies
/// count different deeds under the same number. A copy that has a line's number also has all that lies
/// before.
struct GameHistory {
    struct Line {
        std::string id;  // random
        int deeds = 0;

        bool operator==(const Line&) const = default;

        FIELDS(Line, id, deeds);
    };

    std::vector<Line> lines;   // in the order in which they began; the last one goes on
    std::int64_t lastDay = 0;  // number of the day of the last deed; 0 before any
    std::string account;       // the cloud account that has a copy of the game; empty before the first
    int deletions = 0;         // how often that account had been deleted when the game began

    void BeginLine(int deeds);
    void Count(std::int64_t today);
    /// Returns a name that the last deed has in every copy, and no other deed in any.
    std::string NameOfLastDeed() const;
    /// Returns false for a game of an older version, which has counted nothing.
    bool IsKnown() const { return FindLastDeeds() != nullptr; }
    /// Returns whether something was done in this game that the other one lacks.
    bool HasMoreThan(const GameHistory& other) const;
    void Repair();

    bool operator==(const GameHistory&) const = default;

    FIELDS(GameHistory, lines, lastDay, account, deletions);

private:
    const Line* FindLastDeeds() const;
};
