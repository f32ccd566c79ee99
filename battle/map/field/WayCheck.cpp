/*
 * Makes sure that each start of the map's routes, and of the stretches of a loop where there is
 * one, can get to at least one goal. CheckWays picks the goals, CheckRoute compares them with the
 * tiles that ReachableFrom collects, and the first failure throws.
 */
#include "battle/map/field/WayCheck.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "battle/map/field/Field.h"

namespace {

/// Returns all tiles that any unit could get to from this one, also by flying, breaking through or a tunnel.
std::set<const TileBase*> ReachableFrom(const TileBase& start) {
    // The start is taken in without a test, so a start that is also a goal passes at once.
    std::set<const TileBase*> reached = {&start};
    std::vector<const TileBase*> open = {&start};
    const auto enter = [&](const TileBase* tile) {
        // The insertion tells whether the tile is new; a tile is thus opened once at most, and the
        // search ends even where ways run in circles.
        if (tile && (tile->IsUnitPassable(true) || tile->IsDestroyable()) && reached.insert(tile).second)
            open.push_back(tile);
    };
    while (!open.empty()) {
        const TileBase& tile = *open.back();
        open.pop_back();
        for (const std::size_t direction : {0u, 2u, 4u, 6u})
            enter(tile.ConnectedTiles[direction]);
        if (tile.railType == RailType::Tunnel && tile.railTileType == RailTileType::Enter)
            enter(tile.RailTargetTile);
    }
    return reached;
}

void CheckRoute(const RouteInfo& route, const std::vector<Tile*>& goals, const std::string& goalName) {
    // Routes count from 0 in the code but from 1 in the message: index 0 is reported as "route 1".
    const std::string place =
        route.Index < RouteInfo::LineFlow ? "route " + std::to_string(route.Index + 1) : "\"lineFlowPoint\"";
    if (route.StartingPoints.empty()) throw std::runtime_error(place + " has no start in \"field\"");
    if (goals.empty()) throw std::runtime_error(place + " has no portal in \"field\"");
    for (const Tile* start : route.StartingPoints) {
        const std::set<const TileBase*> reached = ReachableFrom(*start);
        if (std::ranges::any_of(goals, [&](const Tile* goal) { return reached.contains(goal); })) continue;
        throw std::runtime_error(place + ": no way leads from row " + std::to_string(start->Row()) +
                                 ", column " + std::to_string(start->Col()) + " to " + goalName);
    }
}

}  // namespace

void CheckWays(Field& field) {
    const bool isLoop = field.IsRouteExists(RouteInfo::LineFlow);
    if (!field.IsRouteExists(0) && !isLoop)
        throw std::runtime_error("there is no way for the enemies in \"route\"");
    for (const auto& [index, route] : field.RouteInfos()) {
        // Relies on the routes coming in rising order of their index, so that the first one from
        // 100 on can end the loop.
        if (index >= RouteInfo::DestroyableWalls) break;
        if (!isLoop) {
            CheckRoute(route, route.FinishPoints, "the portal");
        } else if (index < RouteInfo::LineFlow) {
            CheckRoute(route, field.GetRouteInfo(RouteInfo::LineFlow).StartingPoints, "the loop");
        } else {
            CheckRoute(route, route.FinishPoints, "the next point");
        }
    }
}
