#pragma once

struct Levels;

/// Remembers beside the save which campaign battle runs: one that never came to its result, because the game
/// was closed or crashed, is told to analytics at the next start of the menu.
namespace AbandonedBattle {

void Begin(const Levels& level);
void Report();

}  // namespace AbandonedBattle
