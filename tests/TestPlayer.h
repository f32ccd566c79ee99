#pragma once

#include "data/save/PlayerData.h"
#include "tests/TestGame.h"

/// A player who starts the game for the first time, or with the given save, as if in a new process. The
/// game's tables are loaded, and the clock stands still.
class TestPlayer {
public:
    explicit TestPlayer(std::string stored = {});
    ~TestPlayer();

    /// Ends the running frame and gives the save that was stored.
    std::string Stored();
    /// Starts the game again with the stored save.
    void Restart();
    void SetClock(double milliseconds);

    PlayerData& operator*() const { return PlayerData::Instance(); }
    PlayerData* operator->() const { return &PlayerData::Instance(); }

    TestGame scene;
};
