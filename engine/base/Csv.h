#pragma once

#include <string>
#include <string_view>
#include <vector>

/// One row of a table in a text file.
struct CsvRow {
    int line = 0;  // where the row begins, from 1
    std::vector<std::string> cells;
};

/// Reads comma-separated cells, as spreadsheets write them: a cell that holds a comma, a quote or a line
/// break stands in quotes, and a quote within it is doubled. Empty lines are left out. Throws
/// std::runtime_error, with the line, when a quote is never closed.
std::vector<CsvRow> ParseCsv(std::string_view text);
