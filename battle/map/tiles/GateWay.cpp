#include "battle/map/tiles/GateWay.h"

#include <array>

#include "battle/map/tiles/TileBase.h"

GateWay::GateWay(const TileBase& gate) {
    constexpr std::array<std::size_t, 4> Sides = {6, 0, 4, 2};
    for (const std::size_t side : Sides) {
        const TileBase* next = gate.ConnectedTiles[side];
        if (!next || !next->IsPassable || next->IsStartingPoint) continue;
        direction = side;
        out = {static_cast<float>(MapConstants::DIRECTION_COLOFFSET[side]),
               static_cast<float>(MapConstants::DIRECTION_ROWOFFSET[side])};
        degrees = AngleOf(out) + 90.0f;
        return;
    }
}
