/*
 * Sets marked-up text into a box, then draws it or finds places in it. Arrange runs the steps in a
 * fixed order: the markup becomes characters, BreakLines measures them as letters and groups these
 * into lines, ShrinkToFit may repeat that at smaller scales, and PlaceLines gives the letters
 * their pens last. `characters` and `letters` share their indices, and lines are ranges of them.
 * Drawing and the caret methods only read what the last Arrange left.
 */
#include "engine/draw/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr float Fattened = 0.0175f;   // rounds the letters; a share of their size
constexpr float EdgeLowered = 0.05f;  // the edge is a little stronger below the letters
constexpr float SmallestEdge = 7.0f;

TextKind KindOf(const TextStyle& style) {
    return style.isPlain ? TextKind::Plain : style.isAmount ? TextKind::Amount : TextKind::Words;
}

// Relies on the order of the enum: start, middle and end give 0, 0.5 and 1 of the free room.
float Share(TextAlign align) {
    return static_cast<float>(align) * 0.5f;
}
float Share(TextHeight height) {
    return static_cast<float>(height) * 0.5f;
}

}  // namespace

void TextLayout::Arrange(std::string_view newText, const TextStyle& newStyle, const Rect& newBox) {
    // The letters hold glyphs from the font, so a new font generation makes them outdated even if
    // text, style and box are the same.
    if (fontGeneration == Font::Generation() && text == newText && style == newStyle && box == newBox) return;
    fontGeneration = Font::Generation();
    text = newText;
    style = newStyle;
    box = newBox;
    characters = TextMarkup(text, style.size, style.color, KindOf(style)).characters;
    BreakLines(1.0f);
    if (style.smallestSize > 0.0f && style.smallestSize < style.size) ShrinkToFit();
    PlaceLines();
}

/// Measures all letters and cuts them into lines. Whole Japanese words are worth a further line if there is
/// room, whole parts of Chinese sentences aren't.
void TextLayout::BreakLines(float newScale) {
    MeasureLetters(newScale);
    AddParagraphs(true);
    const bool couldCutWords = std::ranges::any_of(
        letters, [](const Letter& letter) { return letter.breakBefore == LineBreak::WithinWord; });
    // `letters` can't be empty behind the first test, since a letter was found. The last letter
    // decides whether the text counts as Japanese.
    if (!couldCutWords || (Fits() && (lines.size() == 1 || letters.back().glyph.isJapanese))) return;
    // 0 stands for words that don't fit. It can't equal a number of lines, as AddParagraphs makes
    // at least one, so the cut lines stay.
    const std::size_t linesOfWords = Fits() ? lines.size() : 0;
    AddParagraphs(false);
    // Cutting words has to save a line: from 3 lines to 2 it stays, but with 2 either way the
    // whole words come back.
    if (lines.size() == linesOfWords) AddParagraphs(true);
}

void TextLayout::MeasureLetters(float newScale) {
    scale = newScale;
    letters.clear();
    // Line ends get a letter, too, without a glyph or width; otherwise the indices would no longer
    // match those of `characters`.
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const MarkedCharacter& character = characters[i];
        const float size = character.size * scale;
        const bool isLineEnd = character.character == '\n';
        const Glyph glyph = isLineEnd ? Glyph{} : Font::GetGlyph(character.character);
        // A cell replaces the glyph's own advance and the letter spacing: a cell of 31 at a scale
        // of 0.5 advances by 15.5.
        const float advance = isLineEnd               ? 0.0f
                              : character.cell > 0.0f ? character.cell * scale
                                                      : (glyph.advance + style.letterSpacing) * size;
        letters.push_back({glyph,
                           character.place,
                           {},
                           size,
                           advance,
                           character.color,
                           IsBlank(character.character),
                           FindLineBreakBefore(characters, i, glyph.isJapanese)});
    }
}

/// Cuts the text into lines. `keepsWords` breaks Japanese only before words, which may take more lines.
void TextLayout::AddParagraphs(bool keepsWords) {
    lines.clear();
    std::size_t begin = 0;
    for (std::size_t i = 0; i < letters.size(); ++i) {
        if (characters[i].character != '\n') continue;
        AddParagraph(begin, i + 1, keepsWords);
        begin = i + 1;
    }
    // What follows the last line end is a paragraph even when it is empty. So an empty text has
    // one line, and "a" with a line end has two.
    AddParagraph(begin, letters.size(), keepsWords);
    taken = {};
    for (const Line& line : lines)
        taken = {std::max(taken.x, line.width), taken.y + line.height};
}

/// Sets a paragraph as narrow as its number of lines allows, so that no word is left alone in the last one.
void TextLayout::AddParagraph(std::size_t begin, std::size_t end, bool keepsWords) {
    const std::size_t first = lines.size();
    AddLines(begin, end, box.width, keepsWords);
    const std::size_t count = lines.size() - first;
    if (count == 1 || style.isPlain) return;
    const auto cutWords = CountCutWords(first);
    // Halves the range between a width taken as too narrow and one known to do: for a box of 500,
    // it starts with 200 and 500 and tries 350. A width will do if it needs neither more lines nor
    // more cut words than the full box.
    float tooNarrow = box.width * 0.4f, fitting = box.width;
    while (fitting - tooNarrow > ShownSize() * 0.1f) {
        const float middle = (tooNarrow + fitting) * 0.5f;
        lines.resize(first);
        AddLines(begin, end, middle, keepsWords);
        const bool fits = lines.size() - first <= count && CountCutWords(first) <= cutWords;
        (fits ? fitting : tooNarrow) = middle;
    }
    lines.resize(first);
    // The last width tried may have been too narrow, so the lines are made once more with the best
    // one.
    AddLines(begin, end, fitting, keepsWords);
}

std::ptrdiff_t TextLayout::CountCutWords(std::size_t firstLine) const {
    return std::ranges::count_if(
        lines.begin() + static_cast<std::ptrdiff_t>(firstLine), lines.end(), [this](const Line& line) {
            // An empty last line begins behind the last letter, where there is none to look at.
            return line.begin < letters.size() && letters[line.begin].breakBefore != LineBreak::BeforeWord;
        });
}

/// Fills line after line. A word that is longer than a line is cut.
void TextLayout::AddLines(std::size_t begin, std::size_t end, float longest, bool keepsWords) {
    // The last places in this line where it may break; `begin` means that there is none yet.
    std::size_t beforeWord = begin, withinWord = begin;
    float width = 0.0f;
    for (std::size_t i = begin; i < end; ++i) {
        const Letter& letter = letters[i];
        if (letter.breakBefore != LineBreak::None) withinWord = i;
        if (letter.breakBefore == LineBreak::BeforeWord) beforeWord = i;
        width += letter.advance;
        // The spacing behind the last letter doesn't count, and a hundredth of a unit is left for
        // rounding.
        const bool isTooLong = width - style.letterSpacing * letter.size > longest + 0.01f;
        // Blanks may hang over the edge. The first letter of a line stays even when it is too
        // wide, as a line without letters would repeat forever.
        if (!style.wraps || !isTooLong || letter.isBlank || i == begin) continue;
        // With letters 10 wide, no spacing and a longest line of 35, letter 3 is too much at 40.
        // If a word begins at letter 2, the line ends before it, and letters 2 and 3 are measured
        // again in the next line.
        std::size_t next = keepsWords && beforeWord > begin ? beforeWord : withinWord;
        if (next == begin) next = i;
        AddLine(begin, next);
        begin = beforeWord = withinWord = next;
        width = 0.0f;
        i = next - 1;
    }
    AddLine(begin, end);
}

/// Adds a line. Blanks at its end take no room.
void TextLayout::AddLine(std::size_t begin, std::size_t end) {
    Line line{begin, end};
    std::size_t seen = end;
    while (seen > begin && letters[seen - 1].isBlank)
        --seen;
    // A line without letters still has the height of the style's shown size.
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
    const bool cutsWords = std::ranges::any_of(lines, [this](const Line& line) {
        return line.begin < letters.size() && letters[line.begin].breakBefore == LineBreak::None;
    });
    return !cutsWords && taken.x <= box.width + 0.01f && taken.y <= box.height + 0.01f;
}

/// Finds the largest whole size at which the text fits. Japanese rather shrinks than cuts a word, if it
/// helps.
void TextLayout::ShrinkToFit() {
    const auto cutsJapaneseWord = [this] {
        return std::ranges::any_of(lines, [this](const Line& line) {
            return line.begin < letters.size() && letters[line.begin].glyph.isJapanese &&
                   letters[line.begin].breakBefore == LineBreak::WithinWord;
        });
    };
    const bool fits = Fits();
    if (fits && !cutsJapaneseWord()) return;
    // Tries the smallest size first, to learn whether shrinking can help at all. If the full size
    // fits and words would be cut even here, the text goes back to full size.
    BreakLines(std::ceil(style.smallestSize) / style.size);
    const bool mayCutWords = !Fits() || cutsJapaneseWord();
    if (fits && mayCutWords) return BreakLines(1.0f);
    // From here on `fitting` is the answer so far and `tooLarge` is ruled out. For 20 and 36, 28
    // is tried next. When nothing fits, the smallest size remains.
    float fitting = std::ceil(style.smallestSize), tooLarge = std::ceil(style.size);
    while (tooLarge - fitting > 1.0f) {
        const float middle = std::floor((fitting + tooLarge) * 0.5f);
        BreakLines(middle / style.size);
        (Fits() && (mayCutWords || !cutsJapaneseWord()) ? fitting : tooLarge) = middle;
    }
    BreakLines(fitting / style.size);
}

void TextLayout::PlaceLines() {
    // Half of the free height lies above a text in the middle: 20 for a text of 60 in a box of
    // 100. A text that is too high sticks out on both sides.
    float top = box.Top() - (box.height - taken.y) * Share(style.height);
    for (Line& line : lines) {
        line.bottom = top - line.height;
        line.left = box.x + (box.width - line.width) * Share(style.align);
        // The largest letter sets the base line for all, so that small letters stand on the same
        // line as large ones.
        float size = 0.0f;
        for (std::size_t i = line.begin; i < line.end; ++i)
            size = std::max(size, letters[i].size);
        float x = line.left;
        for (std::size_t i = line.begin; i < line.end; ++i) {
            Letter& letter = letters[i];
            const bool isInCell = characters[i].cell > 0.0f;
            // Centres a glyph in its cell: one 21 wide in a cell of 31 moves by 5.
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
        // All edges come before the letters, so that no edge covers the letter next to it.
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
        // A letter that is half clear gets an edge that is half clear, too.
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
            // A place inside a tag has no letter of its own and leads to the next letter behind
            // it.
            if (letters[i].place >= place) return {letters[i].pen.x, line.bottom, 0.0f, line.height};
        }
        if (!isLast) continue;
        const float end =
            line.begin < line.end ? letters[line.end - 1].pen.x + letters[line.end - 1].advance : line.left;
        return {end, line.bottom, 0.0f, line.height};
    }
    // Only reached before the first Arrange, since that leaves at least one line.
    return {box.x, box.y, 0.0f, box.height};
}

std::size_t TextLayout::PlaceAt(Vec2 point) const {
    for (const Line& line : lines) {
        const bool isLast = &line == &lines.back();
        if (point.y < line.bottom && !isLast) continue;
        for (std::size_t i = line.begin; i < line.end; ++i) {
            // Right of a line that isn't the last, the caret goes before its final letter; the
            // place behind that would already show in the next line.
            const bool isBreak = !isLast && i + 1 == line.end;
            if (isBreak || point.x < letters[i].pen.x + letters[i].advance * 0.5f) return letters[i].place;
        }
        return text.size();
    }
    return 0;
}

Vec2 PreferredTextSize(std::string_view text, const TextStyle& style, float width) {
    TextStyle measured = style;
    // Without this the answer could be the size of a shrunk text.
    measured.smallestSize = 0.0f;
    if (width <= 0.0f) {
        measured.wraps = false;
        width = std::numeric_limits<float>::max();
    }
    // All calls share this layout, so asking again for the same text at once is quick, but two
    // threads must not measure at the same time.
    static TextLayout layout;
    layout.Arrange(text, measured, {0.0f, 0.0f, width, std::numeric_limits<float>::max()});
    return layout.Size();
}
