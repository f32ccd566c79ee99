#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "engine/scene/Scene.h"

class MapController;
class ScriptedPlayer;

/// The result of a battle.
struct Outcome {
    bool isWin = false;
    int hearts = 0;
    int stars = 0;
    int wavesBegun = 0;
    int waves = 0;
    float beaten = 0.0f;   // share of the health of all enemies that came
    float minutes = 0.0f;  // of the game's time
    int spent = 0;         // blood stones
    float idle = 0.0f;     // the most seconds without a purchase, from the first wave on
    // How many steps before the portal the boss fell, or the last piece of him; 0 when he arrived.
    std::optional<int> bossStepsLeft;
    // Of an endless run: its fee in gold, the points that filled its chest, and what was in it.
    int fee = 0;
    std::int64_t score = 0;
    std::vector<ShowRewardData> chest = {};
};

/// What an experiment changes about a battle.
struct Odds {
    std::optional<float> difficulty = std::nullopt;
    float health = 1.0f;         // of the enemies, times what they would have
    bool isEndless = false;      // hearts are refilled, so that all waves come
    bool isWaterCrossed = true;  // else builders lay no bridges, and pilots fly along the lanes
};

/// Runs the game without a window, as fast as possible, on the save that `Preferences` holds. Only one can
/// exist at a time.
class FastGame {
public:
    enum class Start { SaveOnly, Whole };

    explicit FastGame(Start start);
    ~FastGame();

    /// Shows the battlefield of the battle that `GameManager` has been set to.
    MapController& OpenBattle();
    /// Plays the battle that `GameManager` has been set to, up to its end. The save receives its rewards.
    Outcome Fight(ScriptedPlayer& player, const Odds& odds = {});

private:
    void Run(int frames);

    Scene scene;
};
