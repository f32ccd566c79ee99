#pragma once

#include <vector>

class Trials;

// Experiments that compare the kinds of traps. Each prints a table.

/// Prints which kinds of traps add the most to two plain ones, when all cards are equally good.
void PrintBestBuys(Trials& trials, const std::vector<int>& ids);
/// Prints for each kind of trap what its traits are worth, when each trap learns them for nothing.
void PrintTraits(Trials& trials, const std::vector<int>& ids);
/// Prints for each kind of trap the first level that it can't win alone.
void PrintLoners(Trials& trials, const std::vector<int>& ids);
/// Prints which two kinds of traps win more than three quarters of the battles without any traits. Tries one
/// of so many equal parts of the pairs; the first part is 1.
void PrintPairs(Trials& trials, const std::vector<int>& ids, int part, int parts);
