#pragma once

#include <cstdint>
#include <vector>

/// Turns the covered shares of a picture's pixels into distances to its outline: 128 on it, 255 `reach`
/// pixels inside, 0 as far outside. Keeps its work space from call to call.
class DistanceField {
public:
    const std::vector<std::uint8_t>& Of(const std::vector<std::uint8_t>& coverage, int width, int height,
                                        float reach);

private:
    void Spread(std::vector<float>& squares, int width, int height);
    void SpreadLine(float* squares, int count, int step);

    std::vector<float> outside, inside;  // squared distances
    std::vector<float> line, border;
    std::vector<int> nearest;
    std::vector<std::uint8_t> field;
};
