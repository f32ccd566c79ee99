#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

/// Which picture lies where on which texture: the file that the content build writes and FindSprite reads.
struct SpriteIndex {
    static constexpr std::string_view Address = "sprites.txt";

    /// A texture: its pixels as `Pixels`, packed by zstd.
    struct Page {
        std::string address;
        int width = 0;
        int height = 0;
    };

    struct Entry {
        std::string name;
        int page = 0;
        int x = 0, y = 0, width = 0, height = 0;  // pixels of the page, from its lower left corner
        float scale = 1.0f;                       // pixels of the page for one of the drawing
        // As in Sprite; `drawn` is the corner alone.
        Vec2 size, pivot, drawn;
        float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;
        std::uint64_t source = 0;  // of what it was made; the content build takes over what is still the same
    };

    std::vector<Page> pages;
    std::vector<Entry> entries;

    /// Throws std::runtime_error with the line that it can't read.
    static SpriteIndex Read(std::string_view text);
    std::string Write() const;
};
