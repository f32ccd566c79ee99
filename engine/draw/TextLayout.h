#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/EnumNames.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"
#include "engine/draw/LineBreaks.h"
#include "engine/draw/TextMarkup.h"

enum class TextAlign { Start, Middle, End };
template <>
inline constexpr auto EnumNames<TextAlign> = std::to_array<EnumName<TextAlign>>(
    {{TextAlign::Start, "start"}, {TextAlign::Middle, "middle"}, {TextAlign::End, "end"}});

enum class TextHeight { Top, Middle, Bottom };
template <>
inline constexpr auto EnumNames<TextHeight> = std::to_array<EnumName<TextHeight>>(
    {{TextHeight::Top, "top"}, {TextHeight::Middle, "middle"}, {TextHeight::Bottom, "bottom"}});

struct TextStyle {
    float size = 36.0f;
    Color color;
    Color edge{0.0f, 0.0f, 0.0f, 0.0f};  // makes lettering readable on busy ground; clear: no edge
    float edgeWidth = 0.0f;              // 0: a fifth of the size, at least 7
    TextAlign align = TextAlign::Middle;
    TextHeight height = TextHeight::Middle;
    float letterSpacing = 0.02f;  // a share of the size
    float lineSpacing = 1.0f;     // a factor of the font's own spacing
    bool wraps = true;
    bool isPlain = false;       // shows every character as it is written, for names that players chose
    bool isAmount = false;      // a number at its beginning tells how many
    float smallestSize = 0.0f;  // above 0, the text shrinks down to this size until it fits its box

    bool operator==(const TextStyle&) const = default;

    FIELDS(TextStyle, size, color, edge, edgeWidth, align, height, letterSpacing, lineSpacing, wraps, isPlain,
           isAmount, smallestSize);
};

/// Text that is set into a box. It knows the tags <color=red>, <color="red">, <color=#RRGGBB>,
/// <color=#RRGGBBAA>, <size=30>, <br>, <mspace=31> and their closing forms. A tag that is never closed holds
/// to the end, a closing one without a beginning isn't shown, and anything else in angle brackets is text.
/// Numbers are written as `TextMarkup` has it. The lines of a text that wraps are about equally long, and
/// Japanese breaks before a word.
class TextLayout {
public:
    /// Sets the text. This is quick when nothing has changed since the last call. Lines break at the box's
    /// width where the style wraps.
    void Arrange(std::string_view text, const TextStyle& style, const Rect& box);
    /// Returns the size that the text takes.
    Vec2 Size() const { return taken; }
    /// Returns the size of the letters: the style's, or what it was shrunk to.
    float ShownSize() const { return style.size * scale; }
    int LineCount() const { return static_cast<int>(lines.size()); }
    /// Draws the text. `place` leads from the box's units to the world, and the colour of `paint` is
    /// multiplied in.
    void Draw(DrawList& list, const Affine& place, const Paint& paint = {}) const;

    // For text fields. Places count bytes of the text.
    /// Returns where the caret stands before the byte at `place`. Its box has no width.
    Rect CaretBefore(std::size_t place) const;
    std::size_t PlaceAt(Vec2 point) const;

private:
    struct Letter {
        Glyph glyph;
        std::size_t place;
        Vec2 pen;
        float size;
        float advance;
        Color color;
        bool isBlank;
        LineBreak breakBefore;
    };
    struct Line {
        std::size_t begin = 0;  // the range of its letters
        std::size_t end = 0;
        float width = 0.0f;
        float height = 0.0f;
        float left = 0.0f;
        float bottom = 0.0f;
    };

    void BreakLines(float newScale);
    void MeasureLetters(float newScale);
    void AddParagraphs(bool keepsWords);
    void AddParagraph(std::size_t begin, std::size_t end, bool keepsWords);
    void AddLines(std::size_t begin, std::size_t end, float longest, bool keepsWords);
    void AddLine(std::size_t begin, std::size_t end);
    std::ptrdiff_t CountCutWords(std::size_t firstLine) const;
    void ShrinkToFit();
    bool Fits() const;
    void PlaceLines();
    void DrawLetters(DrawList& list, const Affine& place, const Paint& paint, Color edge, float width,
                     float lowered) const;

    std::string text;
    TextStyle style;
    Rect box;
    int fontGeneration = 0;
    std::vector<MarkedCharacter> characters;
    std::vector<Letter> letters;
    std::vector<Line> lines;
    Vec2 taken;
    float scale = 1.0f;  // a factor of all sizes, below 1 when the text was shrunk
};

/// Returns the size that a text takes when its lines are at most `width` wide. With 0, they are as long as
/// they like.
Vec2 PreferredTextSize(std::string_view text, const TextStyle& style, float width = 0.0f);
