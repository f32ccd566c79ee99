#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Math.h"

/// One character and what the tags before it say.
struct MarkedCharacter {
    char32_t character = 0;  // a line break is '\n'
    std::size_t place = 0;   // its first byte in the text
    float size = 0.0f;
    Color color;
    float cell = 0.0f;  // above 0 every character takes this much room
};

/// Reads UTF-8, with the tags that TextLayout names unless the text is plain.
class TextMarkup {
public:
    TextMarkup(std::string_view text, float size, Color color, bool isPlain);

    std::vector<MarkedCharacter> characters;

private:
    /// How many bytes the tag at the beginning of `rest` takes; 0 when it is none.
    std::size_t ReadTag(std::string_view rest, std::size_t place);
    bool Open(std::string_view name, std::string_view value);
    bool Close(std::string_view name);
    void Add(char32_t character, std::size_t place);

    // The last one holds; the first is the text's own and stays.
    std::vector<float> sizes;
    std::vector<Color> colors;
    std::vector<float> cells{0.0f};
};

/// The character at the beginning of the text and how many bytes it takes; damaged ones become U+FFFD.
struct FirstCharacter {
    char32_t character = 0;
    std::size_t bytes = 0;
};
FirstCharacter ReadCharacter(std::string_view text);
