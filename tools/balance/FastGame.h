#pragma once

#include <optional>

#include "engine/scene/Scene.h"

class ScriptedPlayer;

/// What came out of one battle.
struct Outcome {
    bool isWin = false;
    int hearts = 0;
    int stars = 0;
    int wavesBegun = 0;
    int waves = 0;
    float beaten = 0.0f;   // share of the health of all who came
    float minutes = 0.0f;  // of game time
};

/// What an experiment changes about a battle.
struct Odds {
    std::optional<float> difficulty = std::nullopt;
    bool isEndless = false;  // hearts come back, so that all waves are seen
};

/// One run of the game without a window, on the save that `Preferences` holds. Its time goes as fast as it
/// can. There is one at a time.
class FastGame {
public:
    enum class Start { SaveOnly, Whole };

    explicit FastGame(Start start);
    ~FastGame();

    /// Plays to its end the battle that `GameManager` has been told; the save gets what comes of it.
    Outcome Fight(ScriptedPlayer& player, const Odds& odds = {});

private:
    void Run(int frames);

    Scene scene;
};
