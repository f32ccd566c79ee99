#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Math.h"

/// One character, and how the tags before it want it to look.
struct MarkedCharacter {
    char32_t character = 0;  // a line break is '\n'
    std::size_t place = 0;   // where it begins in the text, in bytes
    float size = 0.0f;
    Color color;
    float cell = 0.0f;  // above 0, every character takes this much room
};

/// How a text is to be read.
enum class TextKind {
    Plain,   // every character is shown as it is
    Words,   // with tags, and with numbers written as the game writes them
    Amount,  // the same, and a number at the beginning tells how many: "5" is shown as "×5"
};

/// Splits a UTF-8 text into characters. Unless the text is plain, it reads the tags listed at `TextLayout`,
/// and writes numbers in the game's way:
///  - "x5", "X5" and "5x" with "×", "7X6" as "7 × 6";
///  - long ones in groups: "12480" as "12 480".
class TextMarkup {
public:
    TextMarkup(std::string_view text, float size, Color color, TextKind kind);

    std::vector<MarkedCharacter> characters;

private:
    /// Returns how many bytes the tag at the beginning of `rest` takes; 0 when there is no tag.
    std::size_t ReadTag(std::string_view rest, std::size_t place);
    bool Open(std::string_view name, std::string_view value);
    bool Close(std::string_view name);
    void Add(char32_t character, std::size_t place);
    void WriteAmounts(bool beginsWithAmount);
    void GroupDigits();
    void Insert(std::size_t index, char32_t character);

    // The values of the open tags; the last one holds. The first is the text's own and always stays.
    std::vector<float> sizes;
    std::vector<Color> colors;
    std::vector<float> cells{0.0f};
};

/// The character at the beginning of a text, and how many bytes it takes. Damaged ones become U+FFFD.
struct FirstCharacter {
    char32_t character = 0;
    std::size_t bytes = 0;
};
FirstCharacter ReadCharacter(std::string_view text);
