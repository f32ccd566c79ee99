#pragma once

#include <functional>

#include "tests/TestScene.h"

/// The game as on a new player's first start, with an empty scene and a clock that stands still unless the
/// test turns it. Begins here, ends with the test.
class TestGame : public TestScene {
public:
    /// Local time: Wednesday, 2025-06-18, 10:00.
    static constexpr double Start = 1'750'240'800'000.0;
    static constexpr double Hour = 3'600'000.0;
    static constexpr double Day = 24.0 * Hour;

    TestGame();
    ~TestGame();

    /// The game's tables, the save of a new player who needs no lessons, and the clock that has been read.
    void BeginPlaying();
    /// As after a kill: nothing is written any more, and the whole game starts into its menu.
    /// `beforeStart` runs between the two lives.
    void Restart(const std::function<void()>& beforeStart = {});
    /// Turns the device's clock, as while the game is closed or in the background.
    void PassTime(double milliseconds);
};
