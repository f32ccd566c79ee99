#pragma once

#include <vector>

class Trials;

// Experiments with different players. Each prints a table, a line for each battle; the ids are those of
// levels, dungeon difficulties and endless challenges.

/// Prints how the three simulated players do.
void PrintPlayers(Trials& trials, const std::vector<int>& ids);
/// Prints how often beginners win, and players who know one trick.
void PrintTricks(Trials& trials, const std::vector<int>& ids);
/// Prints which of several different sets of traps win each level.
void PrintWays(Trials& trials, const std::vector<int>& ids);
/// Prints the highest `df` at which the sensible player still wins.
void PrintLimits(Trials& trials, const std::vector<int>& ids);
/// Prints the same of a beginner.
void PrintBeginnersLimits(Trials& trials, const std::vector<int>& ids);
