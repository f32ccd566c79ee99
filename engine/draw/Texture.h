#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Math.h"

/// Red, green, blue and alpha, 8 bits each, the colours already multiplied with alpha. The lowest row comes
/// first, so that texture and drawing both count upwards.
using Pixels = std::vector<std::uint8_t>;

/// A part of one of the pages that hold all textures.
struct TexturePlace {
    int page = 0;
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

/// A picture on the graphics card, at most 2048 x 2560 pixels. It is loaded there when it is first drawn, so
/// a program without a window can hold textures, too, and a picture that is never seen costs nothing.
class Texture {
public:
    Texture(int width, int height, Pixels pixels);
    /// `load` returns the pixels. It is called again when the texture is drawn after `ReleaseAll`. When
    /// `loadSmall` returns them at half the width and height, nothing else is loaded for small drawings.
    Texture(int width, int height, std::function<Pixels()> load, std::function<Pixels()> loadSmall = {});
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    /// Returns the width and height in pixels.
    Vec2 Size() const { return size; }

    /// Replaces a part of the pixels, after the result of `load` has changed there. `x` and `y` are its lower
    /// left pixel, and multiples of 4.
    void Update(int x, int y, int width, int height, Pixels part);

    /// Where the texture lies: a point of it, times `scale` plus `offset`, is the point of the page.
    struct Spot {
        int page = 0;
        Vec2 scale;
        Vec2 offset;
    };
    /// Returns where the texture lies, or its smaller copy when that suits the screen: `shrinkage` pixels of
    /// the texture fall side by side on one of the screen. It gets a place when it has none.
    const Spot& GetSpot(float shrinkage) const {
        // At half the size nothing flickers yet, and outlines are crisper without the copy.
        constexpr float Half = 2.01f;
        const std::size_t copy = shrinkage > 2.0f * Half ? 2 : shrinkage > Half ? 1 : 0;
        return small && copy > 0 ? small->SpotOf(copy - 1) : SpotOf(copy);
    }
    /// Begins a new picture: all that is drawn from now on is seen.
    static void BeginPicture() { ++picture; }
    /// Makes room on the pages where textures lie that aren't seen. Those that aren't loaded yet need a new
    /// place, so their spots become invalid.
    static void ReleaseUnseen();
    /// Empties the pages, so that every `Spot` becomes invalid. Textures come back as they are drawn.
    static void ReleaseAll();
    /// Gives all textures that have a place a new one, the largest first: they then need the fewest pages.
    static void PackAnew();
    /// Loads all textures that were given a place since the last call. The batcher calls this before it
    /// draws.
    static void FinishLoading();

private:
    const Spot& SpotOf(std::size_t copy) const {
        lastSeen = picture;
        if (!isPlaced) const_cast<Texture*>(this)->Place();
        return spots[copy];
    }
    void Place();

    Vec2 size;  // a small copy may end within a pixel
    int width;
    int height;
    std::function<Pixels()> load;
    std::unique_ptr<Texture> small;
    std::array<Spot, 3> spots;  // of the texture, and of its copies of half and a quarter of the size
    TexturePlace place;
    static inline std::uint32_t picture = 0;  // counts them
    mutable std::uint32_t lastSeen = 0;
    bool isPlaced = false;
    bool isLoaded = false;
};
