#pragma once

#include <vector>

class Trials;

// Experiments that show whether a level's idea decides. Each prints a table; the ids are those of levels.

/// Prints how many times today's health the sensible player can beat, and how much of that is left without
/// barricades, without pushing, and without each kind of thing on the map. Also how many steps the way has.
void PrintIdeas(Trials& trials, const std::vector<int>& ids);
/// Prints who beats the level's boss, and where he falls.
void PrintBosses(Trials& trials, const std::vector<int>& ids);
/// Prints what each card is worth that the sensible player brings, for levels that are about a trap.
void PrintCards(Trials& trials, const std::vector<int>& ids);
