#pragma once

#include <functional>

#include "engine/base/Math.h"

/// A unit, a trap, a shot or a hero's skill that remembers places of the map. When the map grows, they must
/// move along.
class MapFollower {
public:
    /// How far what lay at a place has been moved.
    using ShiftAt = std::function<Vec2(Vec2)>;

    virtual void FollowMap(const ShiftAt& shiftAt) = 0;

protected:
    ~MapFollower() = default;
};
