/*
 * Turns text with tags into a flat list of characters that carry their size, colour, cell and the
 * byte they came from. The constructor walks through the bytes: ReadTag takes the tags it knows
 * and changes the stacks of open sizes, colours and cells, and ReadCharacter decodes the rest,
 * which Add stores with the tops of these stacks. Except for plain text, the finished list is then
 * polished: raised dots, multiplication signs and gaps between digits.
 */
#include "engine/draw/TextMarkup.h"

#include <algorithm>
#include <array>

#include "engine/base/FieldText.h"

namespace {

/// A colour that tags can name. Red, green and so on are the shades of the game's own look.
struct NamedColor {
    std::string_view name;
    std::string_view value;
};
/// What is short or forbidden is red: light on dark ground, deep on paper.
constexpr std::string_view RedNames[] = {"red", "#FF0000", "#FF0000FF"};
constexpr std::string_view LightRed = "#FF8A8A", DeepRed = "#E23B54";
constexpr auto NamedColors = std::to_array<NamedColor>({
    {"white", "#FFF8EA"},
    {"black", "#2A1E2F"},
    {"grey", "#A9AFBC"},
    {"gray", "#A9AFBC"},
    {"orange", "#FF9A3C"},
    {"yellow", "#F9CC4B"},
    {"green", "#47AD44"},
    {"cyan", "#45DCCB"},
    {"blue", "#4E9DF0"},
    {"purple", "#A56BF0"},
});

constexpr char32_t Times = U'×';
constexpr char32_t NarrowBlank = 0x202F;  // no line breaks there

bool IsDigit(char32_t c) {
    return c >= '0' && c <= '9';
}
bool IsLetter(char32_t c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

/// Lettering in a dark colour stands on paper.
bool IsDark(Color color) {
    return color.r + color.g + color.b < 1.5f;
}

// Names turn into their values first; any other text goes to the colour reader as it is. The reds
// come before the table because their shade depends on the lettering.
bool ReadColor(std::string_view text, Color lettering, Color& color) {
    if (std::ranges::find(RedNames, text) != std::end(RedNames))
        text = IsDark(lettering) ? DeepRed : LightRed;
    for (const NamedColor& named : NamedColors) {
        if (named.name == text) text = named.value;
    }
    return FieldText<Color>::Read(text, color, {});
}

std::string_view WithoutQuotes(std::string_view text) {
    // A single quotation mark is no pair, hence the test of the size.
    if (text.size() < 2 || text.front() != text.back() || (text.front() != '"' && text.front() != '\''))
        return text;
    return text.substr(1, text.size() - 2);
}

/// Chinese and Japanese dots stand at half height, which the Latin lettering hasn't got.
void RaiseAsianDots(std::vector<MarkedCharacter>& characters) {
    constexpr char32_t FirstAsian = 0x2E80;
    if (std::ranges::none_of(characters, [](const auto& c) { return c.character >= FirstAsian; })) return;
    for (MarkedCharacter& character : characters) {
        if (character.character == U'…') character.character = U'⋯';
    }
}

template <class Value>
bool CloseLast(std::vector<Value>& open) {
    // The lowest entry is the style's own and stays, so that back() has something to return. A
    // closing tag without a beginning still counts as read and disappears.
    if (open.size() > 1) open.pop_back();
    return true;
}

}  // namespace

TextMarkup::TextMarkup(std::string_view text, float size, Color color, TextKind kind)
    : sizes{size}, colors{color} {
    characters.reserve(text.size());
    for (std::size_t place = 0; place < text.size();) {
        const std::string_view rest = text.substr(place);
        if (kind != TextKind::Plain && rest.front() == '<') {
            // 0 means that this is no tag; the bracket is then added as a character like others.
            if (const std::size_t tag = ReadTag(rest, place)) {
                place += tag;
                continue;
            }
        }
        const FirstCharacter next = ReadCharacter(rest);
        // Leaves one line end of the two characters that Windows writes.
        if (next.character != '\r') Add(next.character, place);
        place += next.bytes;
    }
    if (kind == TextKind::Plain) return;
    RaiseAsianDots(characters);
    // Has to come before GroupDigits, which skips digits behind a letter: the x of "x10000" must
    // already be a sign for the number to get its gap.
    WriteAmounts(kind == TextKind::Amount);
    GroupDigits();
}

void TextMarkup::Add(char32_t character, std::size_t place) {
    characters.push_back({character, place, sizes.back(), colors.back(), cells.back()});
}

/// Inserts a character that looks like its neighbour.
void TextMarkup::Insert(std::size_t index, char32_t character) {
    // A copy, as inserting may move the elements. It keeps the neighbour's place, so that carets
    // still point into the written text.
    MarkedCharacter inserted = characters[index];
    inserted.character = character;
    characters.insert(characters.begin() + static_cast<std::ptrdiff_t>(index), inserted);
}

void TextMarkup::WriteAmounts(bool beginsWithAmount) {
    const auto at = [&](std::size_t i) { return i < characters.size() ? characters[i].character : U'\0'; };
    if (beginsWithAmount && IsDigit(at(0))) Insert(0, Times);
    for (std::size_t i = 0; i < characters.size(); ++i) {
        if (at(i) != 'x' && at(i) != 'X') continue;
        const char32_t before = i > 0 ? at(i - 1) : U'\0', after = at(i + 1);
        // "x3" and "3x" get the sign; "max3" and an x without a digit beside it stay as they are.
        if (IsLetter(before) || IsLetter(after) || !(IsDigit(before) || IsDigit(after))) continue;
        characters[i].character = Times;
        if (!IsDigit(before) || !IsDigit(after)) continue;
        // The rear blank goes in first, while `i` is still the index of the sign. The sign then
        // moves to i + 1, where the loop passes over it.
        Insert(i + 1, NarrowBlank);
        Insert(i, NarrowBlank);
    }
}

/// Sets a gap before every third digit of the numbers that would be hard to read without it.
void TextMarkup::GroupDigits() {
    // 1234 stays whole, 12345 gets a gap.
    constexpr std::size_t FewestDigits = 5;
    for (std::size_t begin = 0; begin < characters.size();) {
        std::size_t end = begin;
        while (end < characters.size() && IsDigit(characters[end].character))
            ++end;
        const auto behind = [&](std::size_t steps) {
            return begin >= steps ? characters[begin - steps].character : U'\0';
        };
        // Leaves digits alone in "A12345", "0.12345" and "AB-12345".
        const bool isPartOfWord =
            IsLetter(behind(1)) || behind(1) == '.' || (behind(1) == '-' && IsLetter(behind(2)));
        if (end - begin >= FewestDigits && !isPartOfWord) {
            // Goes from the end to the front: 1234567 gets gaps at 4 and then at 1. The next step
            // falls below 0 and wraps to a huge number, which `place < end` stops. `end` grows
            // with each gap to stay behind the number.
            for (std::size_t place = end - 3; place > begin && place < end; place -= 3, ++end)
                Insert(place, NarrowBlank);
        }
        begin = std::max(end, begin + 1);
    }
}

// Returns the bytes that the tag takes, or 0 if it is none: "<size=30>" splits into "size" and
// "30" and returns 9.
std::size_t TextMarkup::ReadTag(std::string_view rest, std::size_t place) {
    const std::size_t end = rest.find('>');
    if (end == rest.npos) return 0;
    std::string_view tag = rest.substr(1, end - 1);
    if (tag == "br" || tag == "br/") {
        Add('\n', place);
        return end + 1;
    }
    const bool isClosing = tag.starts_with('/');
    if (isClosing) tag.remove_prefix(1);
    const std::string_view name = tag.substr(0, tag.find('='));
    const bool isKnown =
        isClosing ? Close(tag) : name.size() < tag.size() && Open(name, tag.substr(name.size() + 1));
    return isKnown ? end + 1 : 0;
}

/// Opens a tag, and returns false for one that we don't know. A tag with a meaningless value repeats what
/// already holds, so that its closing tag has something to close.
bool TextMarkup::Open(std::string_view name, std::string_view value) {
    value = WithoutQuotes(value);
    if (name == "color") {
        colors.push_back(colors.back());
        // The style's own colour picks the shade of red, not that of a tag around this one.
        ReadColor(value, colors.front(), colors.back());
        return true;
    }
    if (name != "size" && name != "mspace") return false;
    std::vector<float>& open = name == "size" ? sizes : cells;
    float number = 0.0f;
    const bool isNumber = FieldText<float>::Read(value, number, {}) && number > 0.0f && number < 1000.0f;
    open.push_back(isNumber ? number : open.back());
    return true;
}

bool TextMarkup::Close(std::string_view name) {
    if (name == "color") return CloseLast(colors);
    if (name == "size") return CloseLast(sizes);
    if (name == "mspace") return CloseLast(cells);
    return false;
}

// Decodes one UTF-8 character. The text must not be empty. A damaged one takes a single byte, so
// that reading goes on with the very next.
FirstCharacter ReadCharacter(std::string_view text) {
    constexpr FirstCharacter Damaged{0xFFFD, 1};
    const auto byteAt = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned first = byteAt(0);
    if (first < 0x80) return {first, 1};
    const std::size_t bytes = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
    // Bytes below 0xC2 are continuations or begin needlessly long forms, and those above 0xF4 lie
    // beyond Unicode.
    if (first < 0xC2 || first > 0xF4 || bytes > text.size()) return Damaged;
    // Keeps the payload of the first byte, 4 bits of it for three bytes: E2 80 A6 gives 2, then
    // 0x80, then 0x2026.
    char32_t character = first & (0x7Fu >> bytes);
    for (std::size_t i = 1; i < bytes; ++i) {
        if ((byteAt(i) & 0xC0u) != 0x80u) return Damaged;
        character = character << 6 | (byteAt(i) & 0x3Fu);
    }
    return {character, bytes};
}
