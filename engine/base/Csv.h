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
/// break stands in quotes, and a quote within it is doubled. Rows without any text are left out: some
/// spreadsheets end with one. Throws std::runtime_error, with the line, when a quote is never closed or the
/// text isn't UTF-8.
std::vector<CsvRow> ParseCsv(std::string_view text);
/// Names the file in the log when its last line has no end. A cut file may look whole, with a shorter number
/// in its last cell.
void WarnIfCut(std::string_view text, const std::string& address);
