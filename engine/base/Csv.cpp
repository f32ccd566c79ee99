#include "engine/base/Csv.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Utf8.h"

namespace {

constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";  // some spreadsheets begin with it

class CsvReader {
public:
    explicit CsvReader(std::string_view text) : text(text) {
        const std::size_t foreign = FindForeignLetter(text);
        if (foreign < text.size()) {
            line += static_cast<int>(std::ranges::count(text.substr(0, foreign), '\n'));
            Fail("the file isn't written in UTF-8");
        }
        if (text.starts_with(ByteOrderMark)) place = ByteOrderMark.size();
    }

    bool IsAtEnd() const { return place >= text.size(); }

    CsvRow ReadRow() {
        CsvRow row{line, {}};
        do {
            row.cells.push_back(ReadCell());
        } while (Take(','));
        Take('\r');
        if (!IsAtEnd() && !Take('\n')) Fail("text behind a closing quote");
        ++line;
        return row;
    }

private:
    std::string ReadCell() {
        if (Take('"')) return ReadQuoted();
        const std::size_t end = std::min(text.find_first_of(",\r\n", place), text.size());
        std::string cell(text.substr(place, end - place));
        place = end;
        return cell;
    }

    std::string ReadQuoted() {
        std::string cell;
        while (true) {
            const std::size_t quote = text.find('"', place);
            if (quote == text.npos) Fail("a quote is never closed");
            cell += text.substr(place, quote - place);
            place = quote + 1;
            if (!Take('"')) break;
            cell += '"';
        }
        for (const char letter : cell)
            line += letter == '\n';
        return cell;
    }

    bool Take(char letter) {
        if (IsAtEnd() || text[place] != letter) return false;
        ++place;
        return true;
    }

    [[noreturn]] void Fail(const std::string& problem) const {
        throw std::runtime_error("line " + std::to_string(line) + ": " + problem);
    }

    std::string_view text;
    std::size_t place = 0;
    int line = 1;
};

}  // namespace

std::vector<CsvRow> ParseCsv(std::string_view text) {
    std::vector<CsvRow> rows;
    CsvReader reader(text);
    while (!reader.IsAtEnd()) {
        CsvRow row = reader.ReadRow();
        if (!std::ranges::all_of(row.cells, &std::string::empty)) rows.push_back(std::move(row));
    }
    return rows;
}

void WarnIfCut(std::string_view text, const std::string& address) {
    if (text.empty() || text.ends_with('\n')) return;
    LogWarning(address + ": line " + std::to_string(1 + std::ranges::count(text, '\n')) +
               " has no end; was the file cut?");
}
