#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/EnumNames.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"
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
    Color edge{0.0f, 0.0f, 0.0f, 0.0f};  // the ink edge that lettering needs on busy ground; clear: none
    float edgeWidth = 0.0f;              // 0: a fifth of the size, at least 7
    TextAlign align = TextAlign::Middle;
    TextHeight height = TextHeight::Middle;
    float letterSpacing = 0.02f;  // share of the size
    float lineSpacing = 1.0f;     // 1: the font's own
    bool wraps = true;
    bool isPlain = false;       // tags are shown as they are written: names that players chose
    float smallestSize = 0.0f;  // above 0 the text shrinks down to this until it fits its box

    bool operator==(const TextStyle&) const = default;

    FIELDS(TextStyle, size, color, edge, edgeWidth, align, height, letterSpacing, lineSpacing, wraps, isPlain,
           smallestSize);
};

/// Text set into a box. Knows the tags <color=red>, <color="red">, <color=#RRGGBB>, <color=#RRGGBBAA>,
/// <size=30>, <br>, <mspace=31> and their closing forms; a tag that is never closed holds to the end, a
/// closing one without a beginning vanishes, anything else in angle brackets is text.
class TextLayout {
public:
    /// Quick when nothing changed since the last call. Lines break at the box's width where the style wraps.
    void Arrange(std::string_view text, const TextStyle& style, const Rect& box);
    /// What is taken.
    Vec2 Size() const { return taken; }
    /// The style's size, or what best fit made of it.
    float ShownSize() const { return style.size * scale; }
    int LineCount() const { return static_cast<int>(lines.size()); }
    /// `place` leads from the box's units to the world. The colour of `paint` is multiplied in.
    void Draw(DrawList& list, const Affine& place, const Paint& paint = {}) const;

    // For text fields; places count bytes of the text.
    /// Where the caret stands before that byte; it has no width.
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
    };
    struct Line {
        std::size_t begin = 0;  // letters
        std::size_t end = 0;
        float width = 0.0f;
        float height = 0.0f;
        float left = 0.0f;
        float bottom = 0.0f;
    };

    void BreakLines(float newScale);
    void AddLine(std::size_t begin, std::size_t end);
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
    float scale = 1.0f;        // of all sizes, by best fit
    bool hasCutWords = false;  // that were longer than a line
};

/// What the text would take on lines of at most that width; 0: as long as they like.
Vec2 PreferredTextSize(std::string_view text, const TextStyle& style, float width = 0.0f);
