#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/draw/SpriteIndex.h"
#include "engine/draw/Texture.h"

/// A picture as the artists made it, and how the game wants it.
struct Drawing {
    std::string name;  // its name for `Sprite`
    std::string file;  // named in messages about faults
    std::string svg;
    float scale = 1.0f;         // pixels of the texture per unit of the drawing
    float margin = 0.0f;        // how far it may reach beyond its canvas
    std::optional<Vec2> pivot;  // in the drawing's coordinates; empty: its middle
    float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;  // nine-slice borders

    /// Gives a hash of everything that decides how the picture looks.
    std::uint64_t Source() const;
};

/// A drawn picture without its empty margins.
struct Raster {
    SpriteIndex::Entry entry;  // complete except for `look`
    Pixels pixels;
    std::string fault;  // when not empty, the drawing is broken and this is a stand-in
};

Raster Rasterise(const Drawing& drawing);
