#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/tables/TBDataManager.h"

/// Finds everything in the tables that would go wrong in the game: ids and files that don't exist, lists that
/// belong together but differ in length, values out of range, missing rows that the code needs, and
/// currencies without a source or a use. Each line names one fault: "TrapCharacter, row 6019, withBuff: there
/// is no StateSheet 7999".
std::vector<std::string> CheckTables(const TBDataManager& tables);

/// Does the same for a table of the game's texts: each text must exist in every language and keep its
/// parameters there.
std::vector<std::string> CheckTerms(std::string_view csv, const std::string& address);
