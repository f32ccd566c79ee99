#pragma once

#include "battle/map/tiles/TileBase.h"

/// A cell of the grid.
class Tile : public TileBase {
public:
    /// Where units head that come near a finish: its column and row. None without a finish beside it.
    std::optional<Vec2> TargetPointOverride() const;
    /// Lets units appear all over a start cell, but not in the walls beside it.
    void InitStartPointSpawnDirection();
    virtual void DestroyTile();

    ::Direction Direction = ::Direction::Down;  // of the spikes
    /// How far from the middle units may appear: right, up, left, down.
    std::array<float, 4> clampSpawnPos = {};
};
