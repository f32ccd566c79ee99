#pragma once

#include "battle/map/tiles/TileBase.h"

class MovingPlatform;
class Tile;

/// A cell of a moving platform. Its row, column and local position count within the platform.
class TileMoving final : public TileBase {
public:
    void Init(MovingPlatform& parent, int row, int col, TileType type);
    /// Edges included.
    bool IsCursorInTile(float x, float y) const;
    /// `lowestRow`: of the grid, under the platform's row 0.
    void UpdateSortingOrder(int lowestRow);

    MovingPlatform* Parent = nullptr;
    Ref<Tile> overlappedTile;  // under a floor tile
};
