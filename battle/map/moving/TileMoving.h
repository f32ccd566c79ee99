#pragma once

#include "battle/map/tiles/TileBase.h"

class MovingPlatform;
class Tile;

/// A cell of a moving platform. Its row, column and local position are those within the platform.
class TileMoving final : public TileBase {
public:
    void Init(MovingPlatform& parent, int row, int col, TileType type);
    /// Tells whether the point lies within the tile or on its edge.
    bool IsCursorInTile(float x, float y) const;
    /// `lowestRow`: the grid's row under the platform's row 0.
    void UpdateSortingOrder(int lowestRow);

    MovingPlatform* Parent = nullptr;
    Ref<Tile> overlappedTile;  // the lava under a floor tile
};
