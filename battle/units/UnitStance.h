#pragma once

#include "engine/base/Math.h"

class TileBase;
class Unit;

/// Where and how a unit is drawn. In single file each keeps a little to its own side of the way, so that all
/// of them can be seen; in a gate they are small and dark until they have come out of its mouth. The rules
/// know nothing of this: whoever aims at the unit still hits the figure.
class UnitStance {
public:
    /// Moves the figure on. The tile is the one below the unit; the velocity is that of its walk.
    void Update(Unit& unit, const TileBase& tile, Vec2 velocity);
    /// Returns how far it keeps to its side.
    Vec2 Aside() const { return aside; }

private:
    Vec2 aside;
    float side = 0.0f;  // its own for life, -1 to 1; 0 until it is drawn for the first time
    float seen = 1.0f;  // share of it that has appeared out of the dark
};
