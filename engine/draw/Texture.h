#pragma once

#include <cstdint>
#include <functional>
#include <future>
#include <vector>

#include "engine/base/Math.h"

/// Red, green, blue and alpha, 8 bits each, the colours already multiplied with alpha; the lowest row first,
/// so that uv and drawings count upwards alike.
using Pixels = std::vector<std::uint8_t>;

/// A picture and its smaller copies, of half and a quarter of its size, for when it is drawn small.
struct PictureLevels {
    static constexpr int Count = 3;

    Pixels levels[Count];

    static PictureLevels Of(Pixels pixels, int width, int height);
};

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
    /// `load` runs on another thread, and again when others have needed the room meanwhile.
    Texture(int width, int height, std::function<Pixels()> load);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }

    /// Begins to load on another thread, so that the first drawing needn't wait.
    void Prepare();
    /// Overwrites the part whose lowest left pixel is `x`, `y`, multiples of 4. Nothing without a window.
    void Write(int x, int y, int width, int height, Pixels pixels);

    /// Where it lies: a point of the texture times `scale` plus `offset` is the point of the page.
    struct Spot {
        int page = 0;
        Vec2 scale;
        Vec2 offset;
    };
    /// Begins to load it, if that has not happened yet.
    const Spot& GetSpot() const {
        lastSeen = picturesDrawn;
        if (!isPlaced) const_cast<Texture*>(this)->Place();
        return spot;
    }
    /// For the draw list: another picture of the screen begins.
    static void CountPicture() { ++picturesDrawn; }
    /// Makes room at once, where others would stay for a while: for when something quite different is to be
    /// shown.
    static void ReleaseUnseen();
    /// For the batcher: waits for all that the picture needs. Textures load side by side until then.
    static void FinishLoading();

private:
    struct Part {
        int x;
        int y;
        int width;
        int height;
        PictureLevels picture;
    };

    void Place();
    void Release();
    static bool ReleaseOldest();

    inline static int picturesDrawn = 0;

    int width;
    int height;
    std::function<Pixels()> load;
    bool canLoadAgain = false;
    std::future<PictureLevels> loading;
    Spot spot;
    TexturePlace place;
    std::vector<Part> written;  // since the last picture of the screen
    bool isPlaced = false;
    mutable int lastSeen = 0;
};
