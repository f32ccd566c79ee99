#pragma once

#include <vector>

class Trials;

// Experiments that compare what the player fights with besides traps. Each prints a table.

/// Prints how much is beaten with each hero, when all are as far as the player's own.
void PrintHeroes(Trials& trials, const std::vector<int>& ids);
/// Prints how much is beaten with the trap of each purple item, without the item and with it.
void PrintItems(Trials& trials, const std::vector<int>& ids);
