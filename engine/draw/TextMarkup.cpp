#include "engine/draw/TextMarkup.h"

#include <array>

#include "engine/base/FieldText.h"

namespace {

/// A colour that tags can name. Red, green and so on are the shades of the game's own look.
struct NamedColor {
    std::string_view name;
    std::string_view value;
};
constexpr auto NamedColors = std::to_array<NamedColor>({
    {"white", "#FFF8EA"},
    {"black", "#2A1E2F"},
    {"grey", "#A9AFBC"},
    {"gray", "#A9AFBC"},
    {"red", "#F0465F"},
    {"orange", "#FF9A3C"},
    {"yellow", "#F9CC4B"},
    {"green", "#47AD44"},
    {"cyan", "#45DCCB"},
    {"blue", "#4E9DF0"},
    {"purple", "#A56BF0"},
});

bool ReadColor(std::string_view text, Color& color) {
    for (const NamedColor& named : NamedColors) {
        if (named.name == text) text = named.value;
    }
    return FieldText<Color>::Read(text, color, {});
}

std::string_view WithoutQuotes(std::string_view text) {
    if (text.size() < 2 || text.front() != text.back() || (text.front() != '"' && text.front() != '\''))
        return text;
    return text.substr(1, text.size() - 2);
}

template <class Value>
bool CloseLast(std::vector<Value>& open) {
    if (open.size() > 1) open.pop_back();
    return true;
}

}  // namespace

TextMarkup::TextMarkup(std::string_view text, float size, Color color, bool isPlain)
    : sizes{size}, colors{color} {
    characters.reserve(text.size());
    for (std::size_t place = 0; place < text.size();) {
        const std::string_view rest = text.substr(place);
        if (!isPlain && rest.front() == '<') {
            if (const std::size_t tag = ReadTag(rest, place)) {
                place += tag;
                continue;
            }
        }
        const FirstCharacter next = ReadCharacter(rest);
        if (next.character != '\r') Add(next.character, place);
        place += next.bytes;
    }
}

void TextMarkup::Add(char32_t character, std::size_t place) {
    characters.push_back({character, place, sizes.back(), colors.back(), cells.back()});
}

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
        ReadColor(value, colors.back());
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

FirstCharacter ReadCharacter(std::string_view text) {
    constexpr FirstCharacter Damaged{0xFFFD, 1};
    const auto byteAt = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned first = byteAt(0);
    if (first < 0x80) return {first, 1};
    const std::size_t bytes = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
    if (first < 0xC2 || first > 0xF4 || bytes > text.size()) return Damaged;
    char32_t character = first & (0x7Fu >> bytes);
    for (std::size_t i = 1; i < bytes; ++i) {
        if ((byteAt(i) & 0xC0u) != 0x80u) return Damaged;
        character = character << 6 | (byteAt(i) & 0x3Fu);
    }
    return {character, bytes};
}
