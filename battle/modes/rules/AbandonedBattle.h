#pragma once

struct Levels;

/// Remembers beside the save which campaign battle is running. When one never came to its result, because the
/// game was closed or crashed, the next start of the menu reports it.
namespace AbandonedBattle {

/// Seconds between two marks. `GameManager::gameTimeStep` counts the same steps.
inline constexpr int StepSeconds = 5;

void Begin(const Levels& level);
/// Notes how many steps the battle has lasted.
void Mark(int steps);
/// Must be called when the battle has a result.
void End();
void Report();

}  // namespace AbandonedBattle
