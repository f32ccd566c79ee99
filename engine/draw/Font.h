#pragma once

#include "engine/base/Math.h"

class Texture;

/// A letter as distances to its outline, so that one picture serves every size and edge. Lengths are shares
/// of the lettering's size.
struct GlyphPicture {
    /// How far from the outline distances are known; an edge can't be wider.
    static constexpr float Reach = 12.0f / 64.0f;

    const Texture* page = nullptr;  // none: nothing to see, as for a blank
    int channel = 0;                // of the page that holds it
    Vec2 uvMin;                     // lower left
    Vec2 uvMax;
    Rect box;  // around the pen's place on the base line, the reach included
};

struct Glyph {
    char32_t character = 0;
    bool isJapanese = false;
    float advance = 0.0f;
};

/// The lettering of the whole game: a bold Latin face, and one for Chinese and Japanese.
namespace Font {

constexpr float LineHeight = 1.32f;
/// The base line below the middle of a line: capitals and digits stand exactly in the middle.
constexpr float BaseBelowMiddle = 0.357f;

/// Characters that no face has show a box.
Glyph GetGlyph(char32_t character);
/// Made when it is first asked for; empty without a window.
const GlyphPicture& GetPicture(const Glyph& glyph);

/// The same Chinese characters look different in Japan. Texts have to be arranged anew.
void UseJapaneseForms(bool japanese);
/// Grows whenever older glyphs are no longer the right ones.
int Generation();

}  // namespace Font
