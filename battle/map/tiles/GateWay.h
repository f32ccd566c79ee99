#pragma once

#include <cstddef>

#include "engine/base/Math.h"

class TileBase;

/// The side to which an enemy gate opens: where the lane begins. Where several do, or none is known, it is
/// the first of below, right, left and above that can be walked on.
struct GateWay {
    explicit GateWay(const TileBase& gate);

    std::size_t direction = 6;  // to that neighbour
    Vec2 out{0.0f, -1.0f};      // the same as a vector
    float degrees = 0.0f;       // how far the drawings are turned, whose mouth opens downwards
};
