#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

/// All pictures and their measures: the file that the content build writes and FindSprite reads.
struct SpriteIndex {
    static constexpr std::string_view Address = "sprites.txt";
    /// The edge of every picture is repeated around it this often, so that tiles meet without a seam, also
    /// when they are drawn at a quarter of their size.
    static constexpr int Edge = 4;

    /// Where a look lies: `Pixels` with their edge, packed by zstd.
    static std::string FileOf(std::uint64_t look);

    struct Entry {
        std::string name;
        std::uint64_t look = 0;     // pictures with the same pixels share it: the base plate of thirty traps
        int width = 0, height = 0;  // pixels, without the edge
        float scale = 1.0f;         // pixels for one of the drawing
        // As in Sprite; `drawn` is the corner alone.
        Vec2 size, pivot, drawn;
        float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;
        std::uint64_t source = 0;  // of what it was made; the content build takes over what is still the same
    };

    std::vector<Entry> entries;

    /// Throws std::runtime_error with the line that it can't read.
    static SpriteIndex Read(std::string_view text);
    std::string Write() const;
};
