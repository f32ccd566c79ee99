#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

/// All pictures and their sizes: the file that the content build writes and FindSprite reads.
struct SpriteIndex {
    static constexpr std::string_view Address = "sprites.txt";
    /// How many times the outermost pixels of a picture are repeated around it, so that tiles meet without a
    /// seam, also when they are drawn at a quarter of their size.
    static constexpr int Edge = 4;

    /// Returns the address of the file with these pixels. It holds `Pixels` with their repeated edge, packed
    /// by zstd.
    static std::string FileOf(std::uint64_t look);
    /// The same for its copy of half the width and height.
    static std::string SmallFileOf(std::uint64_t look);

    struct Entry {
        std::string name;
        std::uint64_t look = 0;     // the pixels' number; pictures with the same pixels share it
        int width = 0, height = 0;  // in pixels, without the repeated edge
        float scale = 1.0f;         // pixels to one pixel of the drawing
        // These are as in Sprite, but `drawn` is only the lower left corner.
        Vec2 size, pivot, drawn;
        float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;
        Rect opaque;       // in pixels, from the lower left one; empty when nothing worth it is opaque
        int isHollow = 0;  // 1: the middle between the borders is empty
        std::uint64_t source = 0;  // a hash of its drawing: the content build skips unchanged ones

        /// What is drawn so fine is shown large on one page and small on all others, where unpacking it whole
        /// would take long. So it has a small copy, too.
        bool HasSmallFile() const { return scale >= 3.0f; }
        /// Returns the addresses of its files.
        std::set<std::string> Files() const;
    };

    std::vector<Entry> entries;

    /// Throws std::runtime_error, with the line, when a line can't be read.
    static SpriteIndex Read(std::string_view text);
    std::string Write() const;
};
