#pragma once

#include <cstdint>
#include <functional>
#include <future>
#include <vector>

/// Red, green, blue and alpha, 8 bits each, the colours already multiplied with alpha; the lowest row first,
/// so that uv and drawings count upwards alike.
using Pixels = std::vector<std::uint8_t>;

/// A picture on the graphics card. It goes there when it is first drawn, so a program without a window can
/// hold textures too, and what is never seen costs nothing.
class Texture {
public:
    Texture(int width, int height, Pixels pixels);
    /// `load` runs once, perhaps on another thread.
    Texture(int width, int height, std::function<Pixels()> load);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }

    /// Begins to load on another thread, so that the first drawing needn't wait.
    void Prepare();
    /// The name that GL knows it by. Needs the window's GL context.
    unsigned Handle();

private:
    int width;
    int height;
    std::function<Pixels()> load;
    std::future<Pixels> loading;
    unsigned handle = 0;
};
