#pragma once

#include <functional>

#include "tests/TestScene.h"

/// The game at a new player's first start, with an empty scene. The device's clock only moves when the test
/// moves it. Everything ends with the test.
class TestGame : public TestScene {
public:
    /// Local time: Wednesday, 2025-06-18, 10:00.
    static constexpr double Start = 1'750'240'800'000.0;
    static constexpr double Hour = 3'600'000.0;
    static constexpr double Day = 24.0 * Hour;

    TestGame();
    ~TestGame();

    /// Loads the game's tables, gives a new player who needs no lessons, and lets the game read the clock.
    void BeginPlaying();
    /// Starts the whole game again into its menu, as after it was killed: nothing more is saved before that.
    /// `beforeStart` runs between the end and the new start.
    void Restart(const std::function<void()>& beforeStart = {});
    /// Moves the device's clock, as if the game had been closed or in the background.
    void PassTime(double milliseconds);
};
