#pragma once

#include "engine/base/Math.h"

/// The rectangle that a trap looks out over, along its facing; in world units.
struct TrapRange {
    Vec2 Size() const { return {width, length}; }
    TrapRange Grown(float wider, float longer) const {
        return {rectangleOffsetY, width + wider, MaxLength + longer, length, endsAtWalls};
    }

    float rectangleOffsetY = 0.0f;  // from the trap forward to its near edge
    float width = 0.0f;
    float MaxLength = 0.0f;  // when no wall ends it
    float length = 0.0f;     // up to the first wall; the trap measures it
    bool endsAtWalls = false;
};
