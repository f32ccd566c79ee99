#pragma once

struct Levels;

/// Remembers beside the save which campaign battle runs: one that never came to its result, because the game
/// was closed or crashed, is told to analytics at the next start of the menu.
namespace AbandonedBattle {

/// Between two marks, and two steps of `GameManager::gameTimeStep`.
inline constexpr int StepSeconds = 5;

void Begin(const Levels& level);
/// It has run for so many steps.
void Mark(int steps);
/// It has a result.
void End();
void Report();

}  // namespace AbandonedBattle
