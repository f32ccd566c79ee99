#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/Math.h"

/// Red, green, blue and alpha, 8 bits each, the colours already multiplied with alpha; the lowest row first,
/// so that uv and drawings count upwards alike.
using Pixels = std::vector<std::uint8_t>;

/// A part of one of the pages that hold all textures.
struct TexturePlace {
    int page = 0;
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

/// A picture on the graphics card, at most 2048 x 2560 pixels. It goes there when it is first drawn, so a
/// program without a window can hold textures too, and what is never seen costs nothing.
class Texture {
public:
    Texture(int width, int height, Pixels pixels);
    /// `load` runs whenever it is drawn after `ReleaseAll`.
    Texture(int width, int height, std::function<Pixels()> load);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }

    /// What `load` gives has changed in the part whose lowest left pixel is `x`, `y`, multiples of 4.
    void Update(int x, int y, int width, int height, Pixels part);

    /// Where it lies: a point of the texture times `scale` plus `offset` is the point of the page.
    struct Spot {
        int page = 0;
        Vec2 scale;
        Vec2 offset;
    };
    /// Finds it a place, if it has none.
    const Spot& GetSpot() const {
        if (!isPlaced) const_cast<Texture*>(this)->Place();
        return spot;
    }
    /// Empties the pages; all spots are void. What is still needed comes back as it is drawn.
    static void ReleaseAll();
    /// For the batcher: loads all that has found a place since the last time.
    static void FinishLoading();

private:
    void Place();

    int width;
    int height;
    std::function<Pixels()> load;
    Spot spot;
    TexturePlace place;
    bool isPlaced = false;
    bool isLoaded = false;
};
