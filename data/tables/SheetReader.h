#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/tables/Sheet.h"

/// Fills a sheet from the text of its file. Gives back every fault with its line and column; none when all is
/// well.
std::vector<std::string> ReadSheet(std::string_view text, SheetBase& sheet);
