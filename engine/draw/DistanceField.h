#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

/// The distances of a grid of pixels to a closed outline: 128 on it, 255 `reach` pixels inside, 0 as far
/// outside. Keeps its memory from outline to outline.
class DistanceField {
public:
    void Begin(int width, int height, float reach);
    /// A piece of the outline, in pixels.
    void AddLine(Vec2 from, Vec2 to);
    void AddCurve(Vec2 from, Vec2 control, Vec2 to);
    void AddCurve(Vec2 from, Vec2 control1, Vec2 control2, Vec2 to);
    const std::vector<std::uint8_t>& End();

private:
    void Approach(Vec2 from, Vec2 to);
    void Cross(Vec2 from, Vec2 to);

    int width = 0;
    int height = 0;
    float reach = 0.0f;
    std::vector<float> squares;  // of the distance to the nearest line so far
    std::vector<int> windings;   // how often a line on the left went up or down at this height
    std::vector<std::uint8_t> field;
};
