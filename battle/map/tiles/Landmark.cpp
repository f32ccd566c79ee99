#include "battle/map/tiles/Landmark.h"

#include <algorithm>
#include <cstdlib>

#include "battle/map/tiles/TileBase.h"
#include "battle/map/tiles/TileRuler.h"

namespace {

/// Tells whether the cell stays free land for the whole battle.
bool IsFree(const TileBase* tile) {
    return tile && TileRuler::IsLand(*tile) && tile->pictures.empty() &&
           std::ranges::none_of(tile->ConnectedTiles,
                                [](const TileBase* next) { return next && next->IsDestroyable(); });
}

/// It may rise above the map's upper edge.
bool HasRoom(const Grid<const TileBase*>& tiles, const Landmark& place) {
    for (int row = place.row; row < std::min(place.row + Landmark::Cells, tiles.Height()); ++row) {
        for (int col = place.col; col < place.col + Landmark::Cells; ++col) {
            if (!IsFree(tiles(row, col))) return false;
        }
    }
    return true;
}

/// The rows from portal to gate, which a battle always shows.
struct WayRows {
    explicit WayRows(const Grid<const TileBase*>& tiles) : lowest(tiles.Height()) {
        for (const TileBase* tile : tiles) {
            if (tile && tile->IsFinishPoint)
                lowest = std::min(lowest, tile->Row() - 1);  // the middle of the portal
            if (tile && tile->IsStartingPoint) highest = std::max(highest, tile->Row());
        }
    }

    int lowest;
    int highest = 0;
};

/// Tells how much of the landmark the panels cover: those below the portal more than those above the gate,
/// of which the upper left one is the largest. Among equals the middle is best.
int Hidden(const Landmark& place, const WayRows& way, int width) {
    const int above = std::max(0, place.row + Landmark::Cells - 1 - way.highest);
    const int below = std::max(0, way.lowest - place.row);
    const bool isBehindPanel = above > 1 && place.col < (width + 1) / 2;
    return 100 * (above + 2 * below + (isBehindPanel ? 10 : 0)) +
           std::abs(2 * place.col + Landmark::Cells - width);
}

}  // namespace

Landmark Landmark::Find(const Grid<const TileBase*>& tiles) {
    const WayRows way(tiles);
    const auto hidden = [&](const Landmark& place) { return Hidden(place, way, tiles.Width()); };
    Landmark best;
    for (int row = 0; row < tiles.Height(); ++row) {
        for (int col = 0; col + Cells <= tiles.Width(); ++col) {
            const Landmark place = {row, col};
            if ((!best.IsThere() || hidden(place) < hidden(best)) && HasRoom(tiles, place)) best = place;
        }
    }
    return best;
}

bool Landmark::Covers(int otherRow, int otherCol) const {
    return otherRow >= row && otherRow < row + Cells && otherCol >= col && otherCol < col + Cells;
}
