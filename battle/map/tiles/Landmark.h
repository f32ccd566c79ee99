#pragma once

#include "battle/map/field/Grid.h"

class TileBase;

/// Where the chapter's large thing stands: on land, outside of all that can be built on.
struct Landmark {
    static constexpr int Cells = 3;  // wide and high

    /// Returns the place where a battle shows most of it; nowhere when there is no room.
    static Landmark Find(const Grid<const TileBase*>& tiles);
    bool IsThere() const { return row >= 0; }
    bool Covers(int otherRow, int otherCol) const;

    int row = -Cells;  // of its lower left cell
    int col = 0;
};
