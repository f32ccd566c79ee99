#pragma once

#include <vector>

#include "data/GameTypes.h"

struct Levels;

/// A figure that comes in a level. Kinds that share their figure are one.
struct EnemyKind {
    UnitType type = UnitType::Count;  // the first of them
    bool isBoss = false;
};

/// What a level will bring, read from the waves that the battle will play.
struct LevelWaves {
    int count = 0;
    std::vector<EnemyKind> enemies;  // bosses first, then as they come

    /// Nothing, after an error in the log, when the level's file is broken.
    static LevelWaves Of(const Levels& level);
    bool HasBoss() const { return !enemies.empty() && enemies.front().isBoss; }
};
