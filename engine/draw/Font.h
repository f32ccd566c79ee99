#pragma once

#include "engine/base/Math.h"

class Texture;

/// The picture of a letter as distances to its outline, so that one picture serves every size and edge.
/// Lengths are shares of the lettering's size.
struct GlyphPicture {
    /// How far from the outline distances are known. An edge can't be wider.
    static constexpr float Reach = 12.0f / 64.0f;

    const Texture* page = nullptr;  // null: there is nothing to see, as for a blank
    int channel = 0;                // the page's channel that holds it
    Vec2 uvMin;                     // lower left
    Vec2 uvMax;
    Rect box;  // relative to the pen on the base line, `Reach` included
};

struct Glyph {
    char32_t character = 0;
    bool isJapanese = false;
    float advance = 0.0f;
};

/// The lettering of the whole game: a bold Latin font, and one for Chinese and Japanese.
namespace Font {

constexpr float LineHeight = 1.32f;
/// How far the base line lies below the middle of a line. Capitals and digits then stand exactly in the
/// middle.
constexpr float BaseBelowMiddle = 0.357f;

/// Characters that no font has are shown as a box.
Glyph GetGlyph(char32_t character);
/// Returns a letter's picture, which is made when it is first asked for. It is empty when there is no window.
const GlyphPicture& GetPicture(const Glyph& glyph);

/// Chooses between the Japanese and the Chinese forms of the same characters. Texts have to be arranged anew.
void UseJapaneseForms(bool japanese);
/// Returns a number that grows whenever letters that were taken before are no longer right.
int Generation();

}  // namespace Font
