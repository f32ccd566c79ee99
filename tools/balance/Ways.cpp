#include "tools/balance/Ways.h"

#include <algorithm>
#include <deque>
#include <map>

#include "battle/map/field/Field.h"
#include "battle/map/moving/Tunnel.h"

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

std::vector<Tunnelling> FindTunnels(const Field& field) {
    constexpr float SecondsBeforeIt = 3.0f;  // that somebody spends there, with those right behind
    std::vector<Tunnelling> tunnels;
    for (const Tile* tile : field.Tiles()) {
        if (tile->railType != RailType::Tunnel || tile->railTileType != RailTileType::Enter) continue;
        const TileBase& end = *tile->RailTargetTile;
        const float share = std::min(SecondsBeforeIt / std::max(tile->RailInterval, SecondsBeforeIt), 1.0f);
        tunnels.push_back({Tunnel::FindFront(*tile, tile->RailDirection),
                           Tunnel::FindFront(end, end.RailDirection), share});
    }
    std::ranges::stable_sort(tunnels, std::greater(),
                             [](const Tunnelling& tunnel) { return FindWay(*tunnel.mouth).size(); });
    return tunnels;
}
