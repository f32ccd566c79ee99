#include "battle/map/tiles/Landmark.h"

#include <algorithm>
#include <cstdlib>

#include "battle/map/MapConstants.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/map/tiles/TileRuler.h"

namespace {

constexpr float MostCovered = 0.14f;  // one that is cut looks like a fault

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

float SharedArea(const Rect& a, const Rect& b) {
    return std::max(0.0f, std::min(a.Right(), b.Right()) - std::max(a.x, b.x)) *
           std::max(0.0f, std::min(a.Top(), b.Top()) - std::max(a.y, b.y));
}

/// Tells how much of the landmark can't be seen: 1 is all of it.
float CoveredShare(const Landmark& place, const std::vector<Rect>& covered) {
    constexpr float Cell = MapConstants::TileSize, Size = Landmark::Cells * Cell;
    const Rect box = {static_cast<float>(place.col) * Cell, static_cast<float>(place.row) * Cell, Size, Size};
    float area = 0.0f;
    for (const Rect& part : covered)
        area += SharedArea(box, part);
    return area / (Size * Size);
}

/// Among equals the place nearest to the middle is best.
float Aside(const Landmark& place, const Grid<const TileBase*>& tiles) {
    return 0.002f * static_cast<float>(std::abs(2 * place.col + Landmark::Cells - tiles.Width()) +
                                       std::abs(2 * place.row + Landmark::Cells - tiles.Height()));
}

}  // namespace

Landmark Landmark::Find(const Grid<const TileBase*>& tiles, const std::vector<Rect>& covered) {
    Landmark best;
    float least = 0.0f;
    for (int row = 0; row < tiles.Height(); ++row) {
        for (int col = 0; col + Cells <= tiles.Width(); ++col) {
            const Landmark place = {row, col};
            const float cost = CoveredShare(place, covered) + Aside(place, tiles);
            if ((best.IsThere() && cost >= least) || !HasRoom(tiles, place)) continue;
            best = place;
            least = cost;
        }
    }
    return best.IsThere() && CoveredShare(best, covered) <= MostCovered ? best : Landmark();
}

bool Landmark::Covers(int otherRow, int otherCol) const {
    return otherRow >= row && otherRow < row + Cells && otherCol >= col && otherCol < col + Cells;
}
