#pragma once

#include <vector>

#include "battle/map/field/Grid.h"
#include "engine/base/Math.h"

class TileBase;

/// Where the chapter's large thing stands: on land, outside of all that can be built on.
struct Landmark {
    static constexpr int Cells = 3;  // wide and high

    /// Returns the place of which the least is covered; nowhere when there is no room. `covered`: parts of
    /// the map, in world units. What lies in two of them counts twice.
    static Landmark Find(const Grid<const TileBase*>& tiles, const std::vector<Rect>& covered);
    bool IsThere() const { return row >= 0; }
    bool Covers(int otherRow, int otherCol) const;

    int row = -Cells;  // of its lower left cell
    int col = 0;
};
