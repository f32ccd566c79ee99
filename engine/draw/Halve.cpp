#include "engine/draw/Halve.h"

#include <cstring>

namespace {

/// Spreads the four channels of a pixel over 16 bits each, so that pixels can be summed at once.
std::uint64_t Spread(const std::uint8_t* pixel) {
    std::uint32_t channels = 0;
    std::memcpy(&channels, pixel, 4);
    return (channels | std::uint64_t{channels} << 24) & 0x00FF00FF00FF00FF;
}

}  // namespace

void Halve(Pixels& pixels, int& width, int& height) {
    const int halfWidth = (width + 1) / 2, halfHeight = (height + 1) / 2, wholePairs = width / 2;
    std::uint8_t* to = pixels.data();
    for (int y = 0; y < halfHeight; ++y) {
        const std::uint8_t* lower = &pixels[static_cast<std::size_t>(2 * y) * width * 4];
        const std::uint8_t* upper = 2 * y + 1 < height ? lower + width * 4 : lower;
        for (int x = 0; x < halfWidth; ++x, lower += 8, upper += 8, to += 4) {
            const int right = x < wholePairs ? 4 : 0;
            const std::uint64_t sum =
                Spread(lower) + Spread(lower + right) + Spread(upper) + Spread(upper + right);
            const std::uint64_t mean = (sum + 0x0002000200020002) >> 2 & 0x00FF00FF00FF00FF;
            const auto channels = static_cast<std::uint32_t>(mean | mean >> 24);
            std::memcpy(to, &channels, 4);
        }
    }
    width = halfWidth;
    height = halfHeight;
}
