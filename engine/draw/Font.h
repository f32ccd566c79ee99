#pragma once

#include <cstdint>

#include "engine/base/Math.h"

class Texture;

/// A letter as distances to its outline, so that one picture serves every size and edge.
struct Glyph {
    Texture* page = nullptr;  // none: nothing to see, as for a blank
    int channel = 0;          // of the page that holds it
    Vec2 uvMin;               // lower left
    Vec2 uvMax;
    Rect box;       // around the pen's place on the base line; 1 is the size of the lettering
    float advance = 0.0f;
};

/// The lettering of the whole game: a bold Latin face, and one for Chinese and Japanese.
namespace Font {

/// Draws the glyph when it is asked for the first time. A box stands for characters that no face has.
const Glyph& GetGlyph(char32_t character);
/// The same characters look different in Japan.
void UseJapaneseForms(bool japanese);

constexpr float Ascent = 1.069f;
constexpr float Descent = 0.293f;

}  // namespace Font
