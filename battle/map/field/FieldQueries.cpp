#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "battle/map/field/Field.h"
#include "battle/map/moving/MovingPlatform.h"

namespace {

// How strongly closed cells push: nothing near the middle of the cell, then more towards its edge.
constexpr float CalmZone = 0.03f;
constexpr float PushScale = -0.09f;

float PushFrom(float offset) {
    return (offset < 0.0f ? offset + CalmZone : offset - CalmZone) / PushScale;
}

}  // namespace

void Field::GetNeighborList(std::vector<Tile*>& found, int row, int col, bool isFlying,
                            bool includeDiagonal) const {
    constexpr std::array<MapPoint, 8> steps = {
        {{0, -1}, {0, 1}, {-1, 0}, {1, 0}, {-1, -1}, {-1, 1}, {1, -1}, {1, 1}}};
    for (std::size_t i = 0; i < (includeDiagonal ? 8u : 4u); ++i) {
        Tile* tile = GetTile(row + steps[i][0], col + steps[i][1]);
        if (tile && tile->IsUnitPassable(isFlying)) found.push_back(tile);
    }
}

Tile* Field::GetTile(int row, int col) const {
    return tiles.Has(row, col) ? tiles(row, col) : nullptr;
}

Tile* Field::GetTile(float x, float y) const {
    return GetTile(MapConstants::CellOf(y), MapConstants::CellOf(x));
}

TileBase* Field::GetMovingTile(float x, float y) const {
    for (const MovingPlatform* platform : movingPlatforms) {
        if (TileBase* tile = platform ? platform->IsCursorOnTile(x, y) : nullptr) return tile;
    }
    return nullptr;
}

TileBase* Field::GetMovingTile(int row, int col) const {
    const Vec2 middle = GetTilePosition(row, col);
    return GetMovingTile(middle.x, middle.y);
}

TileBase* Field::GetTileOrMovingTile(float x, float y) const {
    TileBase* moving = GetMovingTile(x, y);
    return moving ? moving : GetTile(x, y);
}

TileBase* Field::GetTileOrMovingTile(int row, int col) const {
    TileBase* moving = GetMovingTile(row, col);
    return moving ? moving : GetTile(row, col);
}

Tile* Field::FindPortalTile() const {
    const auto isPortal = [](const TileBase* tile) { return tile && tile->tileType == TileType::Portal; };
    Tile* home = finishPoints.empty() || finishPoints.begin()->second.empty()
                     ? nullptr
                     : finishPoints.begin()->second.front();
    for (Tile* tile : tiles) {
        if (isPortal(tile) && std::ranges::all_of(tile->ConnectedTiles, isPortal)) home = tile;
    }
    return home;
}

Vec2 Field::GetTilePosition(int row, int col) {
    return {(static_cast<float>(col) + 0.5f) * MapConstants::TileSize,
            (static_cast<float>(row) + 0.5f) * MapConstants::TileSize};
}

void Field::FindRangeTile(TileBase* center, int range, GetRangeTileType shape,
                          std::vector<TileBase*>& found) const {
    if (!center) return;
    found.assign(1, center);
    if (range < 3) return;
    const auto [row, col] = center->GetMoveTileRealRowAndCol();
    const int half = (range - 1) / 2;
    const auto add = [&](int r, int c) {
        TileBase* tile = GetTileOrMovingTile(r, c);
        if (tile && std::ranges::find(found, tile) == found.end()) found.push_back(tile);
    };
    const auto addRow = [&](int r) {
        for (int k = 0; k < range; ++k)
            add(r, col - half + k);
    };

    switch (shape) {
        case GetRangeTileType::None:
            break;
        case GetRangeTileType::HorizontalOnce:
            addRow(row);
            break;
        case GetRangeTileType::Sudoku:
            for (int k = 0; k < range; ++k)
                addRow(row + half - k);
            break;
        case GetRangeTileType::Cross:
            for (int k = 0; k < range; ++k)
                add(row - half + k, col);
            addRow(row);
            break;
    }
}

FlowField* Field::GetFlowField(int index) const {
    const auto found = flowFields.find(index);
    if (found == flowFields.end()) return nullptr;
    FlowField& way = *found->second;
    if (std::exchange(way.isStale, false)) {
        way.ResetFieldTiles();
        way.UpdateTerrain();
        way.UpdateFlowField();
    }
    return &way;
}

FlowField& Field::WayToTile(Tile& tile) {
    const auto [known, isNew] = waysToTiles.try_emplace(&tile, nextWayToTile);
    if (isNew) {
        AddRoute(nextWayToTile++, {&tile}, true);
        flowFields.at(known->second)->isStale = true;
    }
    return *GetFlowField(known->second);
}

FlowField& Field::AddExFlowField(int index, std::vector<Tile*> targets, bool useAir) {
    const int route = RouteInfo::Extra + index;
    if (IsRouteExists(route))
        throw std::invalid_argument("there is a route " + std::to_string(route) + " already");
    AddRoute(route, std::move(targets), useAir);
    return *flowFields.at(route);
}

void Field::ChangeExFlowFieldTarget(int index, std::vector<Tile*> targets) {
    GetRouteInfo(RouteInfo::Extra + index).FinishPoints = std::move(targets);
}

void Field::UpdateExFlowField(int index) {
    FlowField& flowField = GetExFlowFieldByIndex(index);
    flowField.UpdateTerrain();
    flowField.UpdateFlowField();
}

FlowField& Field::GetExFlowFieldByIndex(int index) const {
    return *flowFields.at(RouteInfo::Extra + index);
}

Vec2 Field::GetObstacleAvoidance(float x, float y, bool isFlying) const {
    const int row = MapConstants::CellOf(y), col = MapConstants::CellOf(x);
    if (!tiles.Has(row, col)) return {};
    const auto isClosed = [&](int r, int c) { return !passable[isFlying](r, c); };
    const Vec2 offset = Vec2{x, y} - GetTilePosition(row, col);
    // Towards which neighbour the point lies from the cell's middle: -1, 0 or 1. The map's edge counts as 0.
    const int sideways = offset.x < -CalmZone && col >= 1           ? -1
                         : offset.x > CalmZone && col < Width() - 1 ? 1
                                                                    : 0;
    const int upwards = offset.y < -CalmZone && row >= 1            ? -1
                        : offset.y > CalmZone && row < Height() - 1 ? 1
                                                                    : 0;

    const Vec2 push = {sideways != 0 && isClosed(row, col + sideways) ? PushFrom(offset.x) : 0.0f,
                       upwards != 0 && isClosed(row + upwards, col) ? PushFrom(offset.y) : 0.0f};
    if (push != Vec2{}) return push;
    const bool isNearCorner = sideways != 0 && upwards != 0 && isClosed(row + upwards, col + sideways);
    return isNearCorner ? Vec2{PushFrom(offset.x), PushFrom(offset.y)} : Vec2{};
}

int Field::GetWallSimpleState(int row, int col) const {
    const auto isWall = [this](int r, int c) {
        const Tile* tile = GetTile(r, c);
        return !tile || tile->IsWall();
    };
    return (isWall(row, col - 1) ? 1 : 0) | (isWall(row, col + 1) ? 2 : 0) | (isWall(row - 1, col) ? 4 : 0) |
           (isWall(row + 1, col) ? 8 : 0);
}

int Field::GetWallSimpleState(const TileBase* tile) const {
    return tile && !tile->IsTileMoving ? GetWallSimpleState(tile->Row(), tile->Col()) : 0;
}
