#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

/// Measures how far each pixel of a grid is from a closed outline: 128 on the outline, 255 from `reach`
/// pixels inside on, 0 from `reach` pixels outside on. Keeps its memory from outline to outline.
/// FreeType's own renderer of such pictures takes a hundred times as long.
class DistanceField {
public:
    void Begin(int width, int height, float reach);
    /// Add a piece of the outline, in pixels.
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
    std::vector<float> squares;  // squared distances to the nearest line so far
    std::vector<int> windings;   // how often a line to the left went up or down at this height
    std::vector<std::uint8_t> field;
};
