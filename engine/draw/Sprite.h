#pragma once

#include <string>
#include <string_view>

#include "engine/base/FieldText.h"

class Texture;

/// A picture. Sizes are those of the drawing: 1 is one pixel of a 1080 wide page, 128 a tile's
/// side.
struct Sprite {
    std::string name;  // "traps/Dart_1": folder and file of the drawing
    Texture* texture = nullptr;
    Vec2 uvMin;  // lower left
    Vec2 uvMax;
    Vec2 size;   // of the whole drawing, empty margins included
    Vec2 pivot;  // from the lower left corner of the drawing
    Rect drawn;  // the part that is not empty, from the lower left corner of the drawing
    // Nine-slice borders, 0 when the picture is not to be stretched.
    float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;
};

/// None, after an error in the log, when there is no such picture. A visible stand-in is drawn for none.
const Sprite* FindSprite(std::string_view name);

/// Pictures are named in templates.
template <>
struct FieldText<const Sprite*> : CopiedPlainly<const Sprite*> {
    static std::string Write(const Sprite* sprite) { return sprite ? sprite->name : ""; }
    static bool Read(std::string_view text, const Sprite*& sprite, const FieldContext&) {
        sprite = text.empty() ? nullptr : FindSprite(text);
        return text.empty() || sprite;
    }
};
