/*
 * Fills a sheet from CSV text and gathers the problems as texts. The header is compared with the
 * sheet's columns first, and a mismatch ends the reading before any row is made. After that each
 * line is written into the row at its place, and only then is its key read back from that row and
 * indexed. The columns describe where and how to write, so no row class is named here.
 */
#include "data/tables/SheetReader.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Csv.h"

namespace {

class SheetReader {
public:
    explicit SheetReader(SheetBase& sheet) : sheet(sheet) {}

    void Read(const std::vector<CsvRow>& rows) {
        if (rows.empty()) return Report(1, "the names of the columns are missing");
        if (!CheckHeader(rows.front())) return;
        // The header is no row, so 4 lines make 3 rows, and place 0 comes from `rows[1]`. The rows
        // must exist before `ReadRow` writes into them through `RowAt`.
        sheet.Resize(rows.size() - 1);
        sheet.places.reserve(rows.size() - 1);
        for (std::size_t place = 0; place + 1 < rows.size(); ++place) {
            ReadRow(rows[place + 1], place);
            AddKey(rows[place + 1], place);
        }
    }

    std::vector<std::string> faults;

private:
    bool CheckHeader(const CsvRow& header) {
        const auto& columns = sheet.Columns();
        // Runs to the longer of the two lists, so a missing column and a surplus one are both
        // found: 3 columns against 2 cells report column 3 as "nothing". Only the first difference
        // is reported, as one missing name shifts all that follow.
        for (std::size_t i = 0; i < std::max(columns.size(), header.cells.size()); ++i) {
            const std::string found = i < header.cells.size() ? header.cells[i] : "nothing";
            const std::string wanted = i < columns.size() ? std::string(columns[i].name) : "nothing";
            if (found == wanted) continue;
            Report(header.line,
                   "column " + std::to_string(i + 1) + " is \"" + found + "\" instead of \"" + wanted + "\"");
            return false;
        }
        return true;
    }

    void ReadRow(const CsvRow& row, std::size_t place) {
        const auto& columns = sheet.Columns();
        if (row.cells.size() != columns.size()) {
            return Report(row.line, std::to_string(row.cells.size()) + " cells instead of " +
                                        std::to_string(columns.size()));
        }
        for (std::size_t i = 0; i < columns.size(); ++i) {
            const Column& column = columns[i];
            if (row.cells[i].empty()) continue;  // the field keeps its default: 0, or an empty text or list
            if (column.type->fromText(column.In(sheet.RowAt(place)), row.cells[i], {})) continue;
            Report(row.line,
                   "column \"" + std::string(column.name) + "\" can't hold \"" + row.cells[i] + "\"");
        }
    }

    void AddKey(const CsvRow& row, std::size_t place) {
        // `KeyAt` reads the first column as an int, so a row class must begin with an int field.
        const int key = sheet.KeyAt(place);
        // `emplace` doesn't overwrite, so the first row keeps a repeated key: keys 5, 7, 5 leave 5
        // at place 0 and report the third row.
        if (sheet.places.emplace(key, static_cast<int>(place)).second) return;
        Report(row.line, "column \"" + std::string(sheet.Columns().front().name) +
                             "\": " + std::to_string(key) + " is there twice");
    }

    void Report(int line, const std::string& problem) {
        faults.push_back("line " + std::to_string(line) + ", " + problem);
    }

    SheetBase& sheet;
};

}  // namespace

std::vector<std::string> ReadSheet(std::string_view text, SheetBase& sheet) {
    try {
        SheetReader reader(sheet);
        reader.Read(ParseCsv(text));
        // A member isn't moved by a plain `return`, so without the `std::move` the list would be
        // copied.
        return std::move(reader.faults);
    } catch (const std::runtime_error& problem) {
        return {problem.what()};
    }
}
