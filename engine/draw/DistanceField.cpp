#include "engine/draw/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float Far = 1e10f;
}

const std::vector<std::uint8_t>& DistanceField::Of(const std::vector<std::uint8_t>& coverage, int width,
                                                   int height, float reach) {
    outside.resize(coverage.size());
    inside.resize(coverage.size());
    field.resize(coverage.size());
    for (std::size_t i = 0; i < coverage.size(); ++i) {
        // The outline runs through a half covered pixel's middle, and as far beside it as it covers more or
        // less.
        const float beside = 0.5f - static_cast<float>(coverage[i]) / 255.0f;
        outside[i] = coverage[i] == 0 ? Far : beside > 0.0f ? beside * beside : 0.0f;
        inside[i] = coverage[i] == 255 ? Far : beside < 0.0f ? beside * beside : 0.0f;
    }
    Spread(outside, width, height);
    Spread(inside, width, height);
    for (std::size_t i = 0; i < field.size(); ++i) {
        const float distance = std::sqrt(inside[i]) - std::sqrt(outside[i]);
        field[i] =
            static_cast<std::uint8_t>(std::clamp(127.5f + 127.5f * distance / reach, 0.0f, 255.0f) + 0.5f);
    }
    return field;
}

void DistanceField::Spread(std::vector<float>& squares, int width, int height) {
    const auto longest = static_cast<std::size_t>(std::max(width, height)) + 1;
    line.resize(longest);
    border.resize(longest);
    nearest.resize(longest);
    for (int x = 0; x < width; ++x)
        SpreadLine(&squares[x], height, width);
    for (int y = 0; y < height; ++y)
        SpreadLine(&squares[static_cast<std::size_t>(y) * width], width, 1);
}

/// Each place's smallest sum of the square there and the squared way to it: the lowest of many parabolas.
/// `nearest` are those that are lowest somewhere, `border` where each of them takes over.
void DistanceField::SpreadLine(float* squares, int count, int step) {
    int last = -1;
    for (int i = 0; i < count; ++i) {
        line[i] = squares[i * step];
        if (line[i] >= Far) continue;
        float takesOver = -Far;
        while (last >= 0) {
            const int other = nearest[last];
            takesOver = (line[i] - line[other] + static_cast<float>(i * i - other * other)) /
                        static_cast<float>(2 * (i - other));
            if (takesOver > border[last]) break;
            takesOver = -Far;
            --last;
        }
        nearest[++last] = i;
        border[last] = takesOver;
    }
    if (last < 0) return;
    for (int i = 0, at = 0; i < count; ++i) {
        while (at < last && border[at + 1] < static_cast<float>(i))
            ++at;
        const auto way = static_cast<float>(i - nearest[at]);
        squares[i * step] = line[nearest[at]] + way * way;
    }
}
