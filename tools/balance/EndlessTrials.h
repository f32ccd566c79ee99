#pragma once

#include <vector>

class Trials;

/// Prints what endless runs pay: to who plays, to who only calls the next wave, and to who also builds
/// meanwhile.
void PrintRuns(Trials& trials, const std::vector<int>& ids);
