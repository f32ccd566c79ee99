#pragma once

#include <vector>

#include "data/GameTypes.h"

struct Levels;

/// An enemy in the preview of a level. Kinds that look the same are listed as one.
struct EnemyKind {
    UnitType type = UnitType::Count;  // the first kind with this look
    bool isBoss = false;
};

/// How many waves a level has and which enemies come, read from the waves that the battle will play.
struct LevelWaves {
    int count = 0;
    std::vector<EnemyKind> enemies;  // bosses first, then in the order of their coming

    /// Empty, after an error in the log, when the level's file is broken.
    static LevelWaves Of(const Levels& level);
    bool HasBoss() const { return !enemies.empty() && enemies.front().isBoss; }
};
