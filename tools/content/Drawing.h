#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/draw/SpriteIndex.h"
#include "engine/draw/Texture.h"

/// A picture as the artists made it, and how the game wants it.
struct Drawing {
    std::string name;  // as in Sprite
    std::string file;  // named when something is wrong with it
    std::string svg;
    float scale = 1.0f;         // pixels of the texture for one of the drawing
    float margin = 0.0f;        // how far it may leave its canvas
    std::optional<Vec2> pivot;  // in the drawing's own coordinates; otherwise its middle
    float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;  // nine-slice borders

    /// Of all that makes up the picture.
    std::uint64_t Source() const;
};

/// A finished picture without its empty margins.
struct Raster {
    SpriteIndex::Entry entry;  // without its look
    Pixels pixels;
    std::string fault;  // not empty: the drawing is broken and this is the stand-in
};

Raster Rasterise(const Drawing& drawing);
