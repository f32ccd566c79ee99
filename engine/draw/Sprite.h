#pragma once

#include <string>
#include <string_view>

#include "engine/base/FieldText.h"

class Texture;

/// A picture. Sizes are those of the drawing: a page is 1080 of its pixels wide, a tile 128.
struct Sprite {
    std::string name;  // folder and file of the drawing: "traps/Dart_1"
    Texture* texture = nullptr;
    Vec2 uvMin;  // lower left
    Vec2 uvMax;
    Vec2 size;    // of the whole drawing, with its empty margins
    Vec2 pivot;   // from the lower left corner of the drawing
    Rect drawn;   // the part that is not empty, from the lower left corner of the drawing
    Rect opaque;  // a part of `drawn` that hides all behind it, also when the picture is drawn small
    // The borders of a nine-slice picture; 0 for a picture that isn't stretched.
    float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;
    bool isHollow = false;  // nothing is drawn between the borders
};

/// Returns null, with an error in the log, when there is no such picture. Renderers draw a pink square for
/// null.
const Sprite* FindSprite(std::string_view name);

/// Templates refer to pictures by name.
template <>
struct FieldText<const Sprite*> : CopiedPlainly<const Sprite*> {
    static std::string Write(const Sprite* sprite) { return sprite ? sprite->name : ""; }
    static bool Read(std::string_view text, const Sprite*& sprite, const FieldContext&) {
        sprite = text.empty() ? nullptr : FindSprite(text);
        return text.empty() || sprite;
    }
};
