/*
 * Turns the table of pictures into text and back. EntryFields alone fixes the order of the fields,
 * and both directions go through it: Read hands it a LineReader for one line, which takes a word
 * off the line for a field, and Write hands it a LineWriter, which appends them. A line that
 * doesn't match ends the whole reading with an exception, so there is no half-read index.
 */
#include "engine/draw/SpriteIndex.h"

#include <charconv>
#include <stdexcept>

#include "engine/base/Numbers.h"

// The file has a line for each picture, with the fields in the order of EntryFields, separated by blanks.

namespace {

// `Entry` is deduced as const when writing. Moving or adding a field here changes reader and
// writer together, but files written before no longer match.
template <class Visitor, class Entry>
void EntryFields(Visitor&& visit, Entry& e) {
    visit(e.name);
    visit(e.look);
    visit(e.width);
    visit(e.height);
    visit(e.scale);
    for (auto* field : {&e.size, &e.pivot, &e.drawn}) {
        visit(field->x);
        visit(field->y);
    }
    for (auto* field :
         {&e.left, &e.right, &e.top, &e.bottom, &e.opaque.x, &e.opaque.y, &e.opaque.width, &e.opaque.height})
        visit(*field);
    visit(e.isHollow);
    visit(e.source);
}

class LineReader {
public:
    explicit LineReader(std::string_view line) : line(line), rest(line) {}

    void operator()(std::string& field) { field = Next(); }
    template <class Number>
    void operator()(Number& field) {
        const std::string_view word = Next();
        // from_chars stops at the first character that isn't part of the number, so "12x" would
        // pass as 12 without the check of `end`.
        const auto [end, fault] = std::from_chars(word.data(), word.data() + word.size(), field);
        if (fault != std::errc() || end != word.data() + word.size()) Refuse();
    }

private:
    std::string_view Next() {
        const std::size_t length = std::min(rest.find(' '), rest.size());
        // The word is empty when the line is used up or two blanks follow each other. So a name
        // must be neither empty nor contain a blank.
        if (length == 0) Refuse();
        const std::string_view word = rest.substr(0, length);
        rest.remove_prefix(std::min(length + 1, rest.size()));
        return word;
    }
    [[noreturn]] void Refuse() const {
        throw std::runtime_error(std::string(SpriteIndex::Address) + ": can't read \"" + std::string(line) +
                                 '"');
    }

    std::string_view line;
    std::string_view rest;
};

struct LineWriter {
    std::string& text;

    void operator()(const std::string& field) { text += field + ' '; }
    void operator()(float field) { text += NumberText(field) + ' '; }
    template <std::integral Number>
    void operator()(Number field) {
        text += std::to_string(field) + ' ';
    }
    // Each field leaves a blank behind it; the last one becomes the line break.
    void EndLine() { text.back() = '\n'; }
};

}  // namespace

std::string SpriteIndex::FileOf(std::uint64_t look) {
    return "pictures/" + std::to_string(look) + ".zst";
}

std::string SpriteIndex::SmallFileOf(std::uint64_t look) {
    return "pictures/small/" + std::to_string(look) + ".zst";
}

std::set<std::string> SpriteIndex::Entry::Files() const {
    std::set files{FileOf(look)};
    if (HasSmallFile()) files.insert(SmallFileOf(look));
    return files;
}

SpriteIndex SpriteIndex::Read(std::string_view text) {
    SpriteIndex index;
    while (!text.empty()) {
        // The last line may lack its line break. An empty line between others is refused, as it
        // has no name.
        const std::size_t length = std::min(text.find('\n'), text.size());
        EntryFields(LineReader(text.substr(0, length)), index.entries.emplace_back());
        text.remove_prefix(std::min(length + 1, text.size()));
    }
    return index;
}

std::string SpriteIndex::Write() const {
    std::string text;
    LineWriter writer{text};
    for (const Entry& entry : entries) {
        EntryFields(writer, entry);
        writer.EndLine();
    }
    return text;
}
