#pragma once

#include "data/save/PlayerData.h"
#include "tests/TestGame.h"

/// A player who starts the game for the first time, or with what is stored, as in a process of his own. Has
/// the game's tables, and time stands still.
class TestPlayer {
public:
    explicit TestPlayer(std::string stored = {});
    ~TestPlayer();

    /// What is stored once the running frame has ended.
    std::string Stored();
    /// Another start of the game with what is stored.
    void Restart();
    void SetClock(double milliseconds);

    PlayerData& operator*() const { return PlayerData::Instance(); }
    PlayerData* operator->() const { return &PlayerData::Instance(); }

    TestGame scene;
};
