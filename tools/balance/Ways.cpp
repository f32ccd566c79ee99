#include "tools/balance/Ways.h"

#include <algorithm>
#include <deque>
#include <map>

#include "battle/map/field/Field.h"

std::vector<const TileBase*> FindWay(const TileBase& start, const Bars& bars) {
    std::map<const TileBase*, const TileBase*> before = {{&start, nullptr}};
    for (std::deque<const TileBase*> open = {&start}; !open.empty(); open.pop_front()) {
        const TileBase* const tile = open.front();
        if (tile->IsFinishPoint) {
            std::vector<const TileBase*> way;
            for (const TileBase* cell = tile; cell; cell = before[cell])
                way.push_back(cell);
            return way;
        }
        for (const std::size_t side : MapConstants::DIRECTION_NEIGHBOUR) {
            const TileBase* const next = tile->ConnectedTiles[side];
            if (!next || std::ranges::count(bars.closed, next) > 0) continue;
            if (bars.areBarricadesWhole && next->IsBarricade()) continue;
            if (!next->IsPassable && (bars.areBoxesWhole || !next->IsCollisionDecoration_Box)) continue;
            if (before.emplace(next, tile).second) open.push_back(next);
        }
    }
    return {};
}

std::vector<const TileBase*> FindGates(const Field& field) {
    std::vector<const TileBase*> gates;
    for (const auto& [character, tiles] : field.StartPoints())
        gates.insert(gates.end(), tiles.begin(), tiles.end());
    return gates;
}
