#pragma once

#include <cstddef>

#include "engine/base/Math.h"

class TileBase;

/// The side to which an enemy gate opens: where its first neighbour lies that can be walked on, of those
/// below, to the right, to the left and above.
struct GateWay {
    explicit GateWay(const TileBase& gate);

    std::size_t direction = 6;  // to that neighbour
    Vec2 out{0.0f, -1.0f};      // the same as a vector
    float degrees = 0.0f;       // how far the drawings are turned, whose mouth opens downwards
};
