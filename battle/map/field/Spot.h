#pragma once

#include "battle/map/tiles/TileBase.h"
#include "engine/base/Ref.h"

/// Remembers a place of the battlefield by the tile under it, and so moves with it: with a raft, or with the
/// map when that grows.
class Spot {
public:
    explicit Spot(Vec2 place);
    /// Returns where it is now.
    Vec2 Place();

private:
    Vec2 place;
    Ref<TileBase> ground;
    Vec2 offset;  // from the ground
};
