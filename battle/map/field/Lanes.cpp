/*
 * Traces the cells that walking units cross by leading a point from each start along a flow field.
 * In each cell LookAhead names the aim, and WalkOutOf moves the point towards it into the next
 * cell. Where that cell does not cost less, the field's own direction decides instead, and the
 * point goes on from the middle of the cell found that way.
 */
#include "battle/map/field/Lanes.h"

#include <algorithm>

#include "battle/map/field/Field.h"

namespace {

constexpr float Stride = 0.05f;  // world units

/// Moves `place` straight towards `target` until another cell begins, and returns that cell, which shares a
/// side with this one. Returns null when the target comes first.
Tile* WalkOutOf(const Field& field, const Tile& cell, Vec2& place, Vec2 target) {
    // The max keeps the division from hitting zero when the point already stands on its target.
    const Vec2 step = (target - place) * (Stride / std::max(Distance(place, target), Stride));
    while (Distance(place, target) > Stride) {
        // x and y move and are tested in turn, so a slanting step cannot jump to a cell that
        // shares only a corner.
        place.x += step.x;
        if (MapConstants::CellOf(place.x) != cell.Col()) return field.GetTile(place.x, place.y);
        place.y += step.y;
        if (MapConstants::CellOf(place.y) != cell.Row()) return field.GetTile(place.x, place.y);
    }
    return nullptr;
}

void AddLane(const Field& field, const FlowField& way, Tile& start, std::vector<Tile*>& lanes) {
    const auto cost = [&way](const Tile& cell) { return way.GetIntegrationValue(cell.Row(), cell.Col()); };
    const auto before = std::ssize(lanes);
    Vec2 place = Field::GetTilePosition(start.Row(), start.Col());
    // A cell already in this lane ends it, which stops circles; the search starts at `before`
    // because other lanes may share cells.
    for (Tile* cell = &start; cell && std::find(lanes.begin() + before, lanes.end(), cell) == lanes.end();) {
        lanes.push_back(cell);
        const std::optional<Vec2> target = way.LookAhead(cell->Row(), cell->Col());
        if (!target || std::ranges::count(way.Route().FinishPoints, cell) > 0) return;
        Tile* const next = WalkOutOf(field, *cell, place, *target);
        if (next && cost(*next) < cost(*cell)) {
            cell = next;
            continue;
        }
        // A unit that grazes a corner slides along it.
        place = way.GetExactTargetPoint(false, cell->LocalPosition().x, cell->LocalPosition().y).value();
        // With no direction the exact target is the middle of the same cell, which then ends the
        // loop as a repeat.
        cell = field.GetTile(place.x, place.y);
    }
}

}  // namespace

std::vector<Tile*> FindLanes(const Field& field) {
    std::vector<Tile*> lanes;
    for (int index = 0; index < RouteInfo::DestroyableWalls; ++index) {
        if (!field.IsRouteExists(index)) continue;
        for (Tile* start : field.GetRouteInfo(index).StartingPoints) {
            const bool isOpen = field.GetFlowField(index)->GetFlowVector(false, start->Row(), start->Col()) !=
                                FlowField::NoDirection;
            AddLane(field, *field.GetFlowField(isOpen ? index : RouteInfo::Barricades), *start, lanes);
        }
    }
    return lanes;
}

std::vector<Tile*> FindLanesOfBosses(const Field& field) {
    std::vector<Tile*> lanes;
    if (!field.IsRouteExists(RouteInfo::Boss)) return lanes;
    for (Tile* start : field.GetRouteInfo(RouteInfo::Boss).StartingPoints)
        AddLane(field, *field.GetFlowField(RouteInfo::Boss), *start, lanes);
    return lanes;
}
