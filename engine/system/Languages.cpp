#include "engine/system/Languages.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/assets/Assets.h"
#include "engine/base/Csv.h"
#include "engine/base/Log.h"
#include "engine/draw/Font.h"

namespace {

const std::string English = "en";
const std::string Japanese = "ja";

struct LanguageName {
    std::string_view code;
    std::string_view name;
};
constexpr auto LanguageNames =
    std::to_array<LanguageName>({{"zh-CN", "Chinese (Simplified)"}, {"en", "English"}, {"ja", "Japanese"}});

struct Texts {
    std::vector<std::string> codes;
    std::map<std::string, std::vector<std::string>, std::less<>> terms;  // a text for each code
    std::string current = English;
    bool isKept = false;
    TextParameters globals;
    std::set<std::string, std::less<>> missing;  // reported already
    CallBack<> onChange;
};

Texts& All() {
    static Texts texts;
    return texts;
}

/// The letters' forms go with the language, so nothing else may change it.
void Use(std::string code) {
    All().current = std::move(code);
    Font::UseJapaneseForms(All().current == Japanese);
}

std::size_t ColumnOf(std::string_view code) {
    const auto& codes = All().codes;
    return static_cast<std::size_t>(std::find(codes.begin(), codes.end(), code) - codes.begin());
}

/// Returns the language of each cell but the first, as its place among all languages. The first cell is the
/// term.
std::vector<std::size_t> ReadHeader(const CsvRow& row) {
    if (row.cells.empty() || row.cells[0] != "key")
        throw std::runtime_error("the first column must be \"key\"");
    std::vector<std::size_t> columns;
    for (std::size_t i = 1; i < row.cells.size(); ++i) {
        columns.push_back(ColumnOf(row.cells[i]));
        if (columns.back() == All().codes.size()) All().codes.push_back(row.cells[i]);
    }
    return columns;
}

void ReadTerm(const CsvRow& row, const std::vector<std::size_t>& columns, const std::string& address) {
    const std::string place = address + ":" + std::to_string(row.line) + ": ";
    if (row.cells.size() > columns.size() + 1) return LogError(place + "more cells than languages");
    const auto [term, isNew] = All().terms.try_emplace(row.cells[0]);
    if (!isNew) return LogError(place + "\"" + row.cells[0] + "\" is there already");
    term->second.resize(All().codes.size());
    for (std::size_t i = 1; i < row.cells.size(); ++i)
        term->second[columns[i - 1]] = row.cells[i];
}

/// Replaces each "{NAME}" by what `valueOf` returns for the name. Where that is null, it stays.
template <class ValueOf>
std::string FillBraces(std::string_view text, ValueOf valueOf) {
    std::string filled;
    while (true) {
        const std::size_t open = text.find('{');
        const std::size_t close = text.find('}', open);
        if (close == text.npos) return filled.append(text);
        const std::string* value = valueOf(text.substr(open + 1, close - open - 1));
        filled.append(text.substr(0, open));
        filled.append(value ? std::string_view(*value) : text.substr(open, close + 1 - open));
        text.remove_prefix(close + 1);
    }
}

/// Returns the text as the table has it, in English where the language has none. An unknown term is its own
/// text.
std::string_view TextOf(std::string_view code, std::string_view term) {
    const auto found = All().terms.find(term);
    if (found == All().terms.end()) {
        const bool isNews = !All().terms.empty() && All().missing.emplace(term).second;
        if (isNews) LogError("no text for \"" + std::string(term) + "\"");
        return term;
    }
    for (const std::string_view wanted : {code, std::string_view(English)}) {
        const std::size_t column = ColumnOf(wanted);
        if (column < found->second.size() && !found->second[column].empty()) return found->second[column];
    }
    return term;
}

}  // namespace

void Languages::Load() {
    for (const std::string& address : ListAssets("terms")) {
        if (address.ends_with(".csv")) AddTerms(LoadText(address), address);
    }
}

void Languages::AddTerms(std::string_view csv, const std::string& address) {
    try {
        const std::vector<CsvRow> rows = ParseCsv(csv);
        if (rows.empty()) throw std::runtime_error("line 1: there are no texts");
        WarnIfCut(csv, address);
        const auto columns = ReadHeader(rows[0]);
        for (std::size_t i = 1; i < rows.size(); ++i)
            ReadTerm(rows[i], columns, address);
    } catch (const std::exception& problem) {
        LogError(address + ": " + problem.what());
    }
    OnChange()();
}

void Languages::RemoveAll() {
    All().codes.clear();
    All().terms.clear();
    All().missing.clear();
    All().globals.Clear();
    Use(English);
}

const std::vector<std::string>& Languages::Codes() {
    return All().codes;
}

std::string Languages::NameOf(std::string_view code) {
    for (const LanguageName& language : LanguageNames) {
        if (language.code == code) return std::string(language.name);
    }
    return std::string(code);
}

std::string Languages::Find(std::string_view codeOrName) {
    for (const std::string& code : Codes()) {
        const std::string name = NameOf(code);
        if (codeOrName == code || codeOrName == name || codeOrName == name.substr(0, name.find(" (")))
            return code;
    }
    return {};
}

std::string Languages::OfDevice() {
    std::string best = English;
    SDL_Locale* locales = SDL_GetPreferredLocales();
    for (const SDL_Locale* locale = locales; locale && locale->language; ++locale) {
        const auto code = std::find_if(Codes().begin(), Codes().end(), [&](const std::string& each) {
            return each.substr(0, each.find('-')) == locale->language;
        });
        if (code == Codes().end()) continue;
        best = *code;
        break;
    }
    SDL_free(locales);
    return best;
}

const std::string& Languages::Current() {
    return All().current;
}

bool Languages::SetCurrent(std::string_view codeOrName) {
    std::string code = Find(codeOrName);
    if (code.empty()) return false;
    if (code == All().current || All().isKept) return true;
    Use(std::move(code));
    OnChange()();
    return true;
}

bool Languages::KeepCurrent(std::string_view codeOrName) {
    return All().isKept = SetCurrent(codeOrName);
}

CallBack<>& Languages::OnChange() {
    return All().onChange;
}

bool Languages::HasTerm(std::string_view term) {
    return All().terms.contains(term);
}

std::string Languages::Translate(std::string_view term, const TextParameters& parameters) {
    return FillBraces(TextOf(Current(), term), [&](std::string_view name) {
        const std::string* value = parameters.Find(std::string(name));
        return value ? value : All().globals.Find(std::string(name));
    });
}

std::string Languages::TranslateTo(std::string_view code, std::string_view term) {
    return std::string(TextOf(code, term));
}

void Languages::SetGlobalParameter(const std::string& name, std::string value) {
    std::string& known = All().globals[name];
    if (known == value) return;
    known = std::move(value);
    OnChange()();
}

std::string Languages::Format(std::string_view text, std::initializer_list<std::string> values) {
    return FillBraces(text, [&](std::string_view number) -> const std::string* {
        std::size_t place = 0;
        const auto [end, fault] = std::from_chars(number.data(), number.data() + number.size(), place);
        const bool isPlace =
            fault == std::errc() && end == number.data() + number.size() && place < values.size();
        return isPlace ? values.begin() + place : nullptr;
    });
}
