#pragma once

#include <optional>

#include "battle/map/field/Grid.h"

class TileBase;

/// Where the chapter's large thing stands: on land, outside of all that can be built on.
struct Landmark {
    static constexpr int Cells = 3;  // wide and high

    /// Returns the place where a battle shows most of it; nullopt when there is no room.
    static std::optional<Landmark> Find(const Grid<const TileBase*>& tiles);
    bool Covers(int otherRow, int otherCol) const;

    int row = 0;  // of its lower left cell
    int col = 0;
};
