#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/tables/TBDataManager.h"

/// Looks for everything in the tables that would go wrong in the game: numbers that lead nowhere, lists that
/// belong together and differ in length, values out of range, rows that the code names and nobody wrote,
/// currencies without a source or a use. One line a fault:
/// "TrapCharacter, row 6019, withBuff: there is no StateSheet 7999".
std::vector<std::string> CheckTables(const TBDataManager& tables);

/// The same for a table of the game's texts: each stands in every language and keeps its parameters there.
std::vector<std::string> CheckTerms(std::string_view csv, const std::string& address);
