#pragma once

#include <string>
#include <vector>

#include "data/tables/TBDataManager.h"

/// Looks for everything in the tables that would go wrong in the game: numbers that lead nowhere, lists that
/// belong together and differ in length, values out of range, rows that the code names and nobody wrote. One
/// line a fault: "TrapCharacter, row 6019, withBuff: there is no StateSheet 7999".
std::vector<std::string> CheckTables(const TBDataManager& tables);
