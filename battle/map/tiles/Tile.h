#pragma once

#include "battle/map/tiles/TileBase.h"

/// A cell of the grid.
class Tile : public TileBase {
public:
    /// Returns the column and row of the finish on this tile or beside it, to which units here go straight;
    /// nullopt when there is none.
    std::optional<Vec2> TargetPointOverride() const;
    /// Lets units appear all over a start cell, but not in the walls beside it.
    void InitStartPointSpawnDirection();
    virtual void DestroyTile();

    ::Direction Direction = ::Direction::Down;  // where the spikes point
    /// How far from the middle units may appear: right, up, left, down.
    std::array<float, 4> clampSpawnPos = {};
};
