#pragma once

#include <functional>

#include "engine/base/Math.h"

/// Anything in the battle that remembers places of the map. When the map grows, they must move along.
class MapFollower {
public:
    /// Returns how far the map has moved what lay at a place.
    using ShiftAt = std::function<Vec2(Vec2)>;

    virtual void FollowMap(const ShiftAt& shiftAt) = 0;

protected:
    ~MapFollower() = default;
};
