#include "engine/draw/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr float Fattened = 0.0175f;   // rounds the letters; a share of their size
constexpr float EdgeLowered = 0.05f;  // the edge is a little stronger below the letters
constexpr float SmallestEdge = 7.0f;

bool IsBlank(char32_t c) {
    return c == ' ' || c == '\t' || c == '\n' || c == 0x3000;
}

/// Returns whether a character is Chinese or Japanese. Lines may break between any two of these.
bool IsAsian(char32_t c) {
    return (c >= 0x2E80 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFE30 && c < 0xFFF0) ||
           c >= 0x20000;
}

bool NeverBeginsLine(char32_t c) {
    constexpr std::u32string_view Characters =
        U")]}!,.:;?%…、。，．！？：；）」』】》〉ー々％・ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    return Characters.find(c) != Characters.npos;
}

bool NeverEndsLine(char32_t c) {
    constexpr std::u32string_view Characters = U"([{（「『【《〈￥$";
    return Characters.find(c) != Characters.npos;
}

bool MayBreakBetween(char32_t before, char32_t after) {
    if (IsBlank(before)) return !IsBlank(after);
    if (NeverBeginsLine(after) || NeverEndsLine(before)) return false;
    return IsAsian(before) || IsAsian(after);
}

float Share(TextAlign align) {
    return static_cast<float>(align) * 0.5f;
}
float Share(TextHeight height) {
    return static_cast<float>(height) * 0.5f;
}

}  // namespace

void TextLayout::Arrange(std::string_view newText, const TextStyle& newStyle, const Rect& newBox) {
    if (fontGeneration == Font::Generation() && text == newText && style == newStyle && box == newBox) return;
    fontGeneration = Font::Generation();
    text = newText;
    style = newStyle;
    box = newBox;
    characters = TextMarkup(text, style.size, style.color, style.isPlain).characters;
    BreakLines(1.0f);
    if (style.smallestSize > 0.0f && style.smallestSize < style.size && !Fits()) ShrinkToFit();
    PlaceLines();
}

/// Measures all letters and cuts them into lines.
void TextLayout::BreakLines(float newScale) {
    scale = newScale;
    letters.clear();
    lines.clear();
    hasCutWords = false;
    std::size_t lineBegin = 0, lastBreak = 0;
    float width = 0.0f;
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const MarkedCharacter& character = characters[i];
        const float size = character.size * scale;
        const Glyph glyph = character.character == '\n' ? Glyph{} : Font::GetGlyph(character.character);
        const float advance =
            character.cell > 0.0f ? character.cell * scale : (glyph.advance + style.letterSpacing) * size;
        letters.push_back(
            {glyph, character.place, {}, size, advance, character.color, IsBlank(character.character)});
        if (character.character == '\n') {
            letters.back().advance = 0.0f;
            AddLine(lineBegin, i + 1);
            lineBegin = lastBreak = i + 1;
            width = 0.0f;
            continue;
        }
        if (i > lineBegin && MayBreakBetween(characters[i - 1].character, character.character)) lastBreak = i;
        width += advance;
        const bool isTooLong = width - style.letterSpacing * size > box.width + 0.01f;
        if (!style.wraps || !isTooLong || letters.back().isBlank || i == lineBegin) continue;
        if (lastBreak == lineBegin) {
            hasCutWords = true;
            lastBreak = i;
        }
        AddLine(lineBegin, lastBreak);
        lineBegin = lastBreak;
        width = 0.0f;
        for (std::size_t next = lineBegin; next <= i; ++next)
            width += letters[next].advance;
    }
    AddLine(lineBegin, letters.size());
    taken = {};
    for (const Line& line : lines)
        taken = {std::max(taken.x, line.width), taken.y + line.height};
}

/// Adds a line. Blanks at its end take no room.
void TextLayout::AddLine(std::size_t begin, std::size_t end) {
    Line line{begin, end};
    std::size_t seen = end;
    while (seen > begin && letters[seen - 1].isBlank)
        --seen;
    float size = begin < end ? 0.0f : ShownSize();
    for (std::size_t i = begin; i < end; ++i) {
        if (i < seen) line.width += letters[i].advance;
        size = std::max(size, letters[i].size);
    }
    if (seen > begin) line.width -= style.letterSpacing * letters[seen - 1].size;
    line.height = size * Font::LineHeight * style.lineSpacing;
    lines.push_back(line);
}

bool TextLayout::Fits() const {
    return !hasCutWords && taken.x <= box.width + 0.01f && taken.y <= box.height + 0.01f;
}

/// Finds the largest whole size at which the text fits.
void TextLayout::ShrinkToFit() {
    float fitting = std::ceil(style.smallestSize), tooLarge = std::ceil(style.size);
    while (tooLarge - fitting > 1.0f) {
        const float middle = std::floor((fitting + tooLarge) * 0.5f);
        BreakLines(middle / style.size);
        (Fits() ? fitting : tooLarge) = middle;
    }
    BreakLines(fitting / style.size);
}

void TextLayout::PlaceLines() {
    float top = box.Top() - (box.height - taken.y) * Share(style.height);
    for (Line& line : lines) {
        line.bottom = top - line.height;
        line.left = box.x + (box.width - line.width) * Share(style.align);
        float size = 0.0f;
        for (std::size_t i = line.begin; i < line.end; ++i)
            size = std::max(size, letters[i].size);
        float x = line.left;
        for (std::size_t i = line.begin; i < line.end; ++i) {
            Letter& letter = letters[i];
            const bool isInCell = characters[i].cell > 0.0f;
            const float aside =
                isInCell ? (letter.advance - letter.glyph.advance * letter.size) * 0.5f : 0.0f;
            letter.pen = {x + aside, line.bottom + line.height * 0.5f - size * Font::BaseBelowMiddle};
            x += letter.advance;
        }
        top -= line.height;
    }
}

void TextLayout::Draw(DrawList& list, const Affine& place, const Paint& paint) const {
    if (style.edge.a > 0.0f) {
        const float width =
            style.edgeWidth > 0.0f ? style.edgeWidth : std::max(SmallestEdge, ShownSize() * 0.2f);
        DrawLetters(list, place, paint, style.edge, width * 0.5f, EdgeLowered);
        DrawLetters(list, place, paint, style.edge, width * 0.5f, 0.0f);
    }
    DrawLetters(list, place, paint, {}, 0.0f, 0.0f);
}

/// Draws the edge below the letters when there is a `width`, otherwise the letters themselves.
void TextLayout::DrawLetters(DrawList& list, const Affine& place, const Paint& paint, Color edge, float width,
                             float lowered) const {
    Paint own = paint;
    for (const Letter& letter : letters) {
        if (letter.isBlank) continue;
        own.color = paint.color * (width > 0.0f ? edge.WithAlpha(edge.a * letter.color.a) : letter.color);
        const Vec2 pen{letter.pen.x, letter.pen.y - lowered * letter.size};
        list.AddGlyph(letter.glyph, place, pen, letter.size, width > 0.0f ? width : Fattened * letter.size,
                      own);
    }
}

Rect TextLayout::CaretBefore(std::size_t place) const {
    for (const Line& line : lines) {
        const bool isLast = &line == &lines.back();
        for (std::size_t i = line.begin; i < line.end; ++i) {
            if (letters[i].place >= place) return {letters[i].pen.x, line.bottom, 0.0f, line.height};
        }
        if (!isLast) continue;
        const float end =
            line.begin < line.end ? letters[line.end - 1].pen.x + letters[line.end - 1].advance : line.left;
        return {end, line.bottom, 0.0f, line.height};
    }
    return {box.x, box.y, 0.0f, box.height};
}

std::size_t TextLayout::PlaceAt(Vec2 point) const {
    for (const Line& line : lines) {
        const bool isLast = &line == &lines.back();
        if (point.y < line.bottom && !isLast) continue;
        for (std::size_t i = line.begin; i < line.end; ++i) {
            const bool isBreak = !isLast && i + 1 == line.end;
            if (isBreak || point.x < letters[i].pen.x + letters[i].advance * 0.5f) return letters[i].place;
        }
        return text.size();
    }
    return 0;
}

Vec2 PreferredTextSize(std::string_view text, const TextStyle& style, float width) {
    TextStyle measured = style;
    measured.smallestSize = 0.0f;
    if (width <= 0.0f) {
        measured.wraps = false;
        width = std::numeric_limits<float>::max();
    }
    static TextLayout layout;
    layout.Arrange(text, measured, {0.0f, 0.0f, width, 0.0f});
    return layout.Size();
}
