#pragma once

#include "core/DeviceClock.h"
#include "data/save/PlayerData.h"
#include "tests/TestScene.h"

/// A player who starts the game for the first time, or with what is stored, as in a process of his own: a
/// store in memory, the game's tables, and a Wednesday noon that stands still.
class TestPlayer {
public:
    static constexpr double Noon = 19'851.5 * 86'400'000.0;  // 2024-05-08 12:00

    explicit TestPlayer(std::string stored = {});
    ~TestPlayer();

    /// What is stored once the running frame has ended.
    std::string Stored();
    /// Another start of the game with what is stored.
    void Restart();
    void SetClock(double milliseconds);

    PlayerData& operator*() const { return PlayerData::Instance(); }
    PlayerData* operator->() const { return &PlayerData::Instance(); }

    TestScene scene;
};
