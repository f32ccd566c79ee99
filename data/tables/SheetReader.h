#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/tables/Sheet.h"

/// Fills a sheet from the text of its file. Returns every fault with its line and column; an empty list when
/// all is well.
std::vector<std::string> ReadSheet(std::string_view text, SheetBase& sheet);
