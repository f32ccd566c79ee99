/*
 * Chooses the side by which enemies leave a gate and turns it into a vector and an angle.
 */
#include "battle/map/tiles/GateWay.h"

#include <array>

#include "battle/map/tiles/TileBase.h"

GateWay::GateWay(const TileBase& gate) {
    constexpr std::array<std::size_t, 4> Sides = {6, 0, 4, 2};
    bool isFound = false;
    for (const std::size_t side : Sides) {
        const TileBase* next = gate.ConnectedTiles[side];
        // The first walkable side holds only until a later one turns out to be a lane, which ends
        // the search.
        if (!next || !next->IsPassable || next->IsStartingPoint || (isFound && !next->isLane)) continue;
        direction = side;
        isFound = true;
        if (next->isLane) break;
    }
    if (!isFound) return;
    out = {static_cast<float>(MapConstants::DIRECTION_COLOFFSET[direction]),
           static_cast<float>(MapConstants::DIRECTION_ROWOFFSET[direction])};
    degrees = AngleOf(out) + 90.0f;
}
