#include "battle/map/field/FlowField.h"

#include <algorithm>
#include <array>
#include <cstdlib>

#include "battle/map/field/Field.h"
#include "core/state/GameManager.h"

namespace {

struct Side {
    int row;
    int col;
    std::uint8_t direction;
};
// In the order in which they are tried: of equally good ways, the first one is taken.
constexpr std::array<Side, 8> Sides = {
    {{0, -1, 4}, {0, 1, 0}, {-1, 0, 6}, {1, 0, 2}, {-1, -1, 5}, {1, -1, 3}, {-1, 1, 7}, {1, 1, 1}}};
constexpr std::array<std::size_t, 4> SidewaysFirst = {0, 1, 2, 3};
constexpr std::array<std::size_t, 4> UpAndDownFirst = {2, 3, 0, 1};

Vec2 PointOf(Vec2 columnAndRow) {
    return columnAndRow * MapConstants::TileSize +
           Vec2{MapConstants::TileHalfSize, MapConstants::TileHalfSize};
}

/// A queue of cells whose neighbours are still to be looked at. Each cell is in it only once.
struct WaitingCells {
    std::vector<std::size_t> ring;
    std::vector<std::uint8_t> isWaiting;
    std::size_t first = 0;
    std::size_t end = 0;

    void Begin(std::size_t size) {
        ring.resize(size + 1);
        isWaiting.assign(size, 0);
        first = end = 0;
    }
    void Push(std::size_t place) {
        if (isWaiting[place]) return;
        isWaiting[place] = 1;
        ring[end] = place;
        if (++end == ring.size()) end = 0;
    }
    bool IsEmpty() const { return first == end; }
    std::size_t Pop() {
        const std::size_t place = ring[first];
        if (++first == ring.size()) first = 0;
        isWaiting[place] = 0;
        return place;
    }
};

}  // namespace

FlowField::FlowField(int routeIndex, Field& field, bool useAir)
    : RouteIndex(routeIndex), field(field), route(field.GetRouteInfo(routeIndex)), layers(useAir ? 2 : 1) {
    ResetFieldTiles();
}

void FlowField::ResetFieldTiles() {
    const std::size_t size = field.GetTerrain().Size();
    for (Layer& layer : layers) {
        layer.costs.assign(size, Unreachable);
        layer.directions.assign(size, NoDirection);
        layer.smoothed.assign(size, {});
    }
}

void FlowField::UpdateTerrain() {
    for (std::size_t layer = 0; layer < layers.size(); ++layer)
        MakeIntegrationField(layer);
}

void FlowField::UpdateFlowField() {
    for (std::size_t layer = 0; layer < layers.size(); ++layer)
        MakeFlowField(layer);
}

void FlowField::MakeBoosFlowField() {
    UpdateTerrain();
    UpdateFlowField();
}

int FlowField::StepCost(const Terrain& terrain, std::size_t place) const {
    const int layer = route.CheckPointID;
    if (layer < 0) return terrain.steps[place];
    const int weight = terrain.bonusWeights[static_cast<std::size_t>(layer)][place];
    // Other units keep away from marked cells; the boss follows them.
    if (RouteIndex == RouteInfo::Boss)
        return terrain.steps[place] + (weight == MapConstants::MarkedWeight ? 0 : 2);
    return terrain.steps[place] + weight;
}

void FlowField::MakeIntegrationField(std::size_t layer) {
    static WaitingCells waiting;  // static to keep its memory, since this runs during the battle
    static std::vector<int> stepCosts;

    const Terrain& terrain = field.GetTerrain();
    const std::vector<std::uint8_t>& isOpen = terrain.layers[layer].isOpen;
    std::vector<int>& costs = layers[layer].costs;
    costs.assign(terrain.Size(), Unreachable);
    stepCosts.resize(terrain.Size());
    for (std::size_t place = 0; place < terrain.Size(); ++place)
        stepCosts[place] = StepCost(terrain, place);

    waiting.Begin(terrain.Size());
    for (const Tile* finish : route.FinishPoints) {  // closed cells as well, such as barricades
        const std::size_t place = terrain.PlaceOf(finish->Row(), finish->Col());
        costs[place] = 0;
        waiting.Push(place);
    }
    const std::array<std::ptrdiff_t, 4> sides = {1, terrain.stride, -1, -terrain.stride};
    while (!waiting.IsEmpty()) {
        const std::size_t place = waiting.Pop();
        for (const std::ptrdiff_t side : sides) {
            const std::size_t next = place + static_cast<std::size_t>(side);
            if (!isOpen[next]) continue;
            const int cost = costs[place] + stepCosts[next];
            if (cost >= costs[next]) continue;
            costs[next] = cost;
            waiting.Push(next);
        }
    }
}

void FlowField::MakeFlowField(std::size_t layer) {
    const Terrain& terrain = field.GetTerrain();
    const Terrain::Layer& blocks = terrain.layers[layer];
    const std::vector<int>& costs = layers[layer].costs;
    std::vector<std::uint8_t>& directions = layers[layer].directions;
    std::array<std::ptrdiff_t, 4> sides;
    for (std::size_t i = 0; i < sides.size(); ++i)
        sides[i] = Sides[i].row * terrain.stride + Sides[i].col;

    for (int row = 0; row < terrain.height; ++row) {
        std::size_t place = terrain.PlaceOf(row, 0);
        for (int col = 0; col < terrain.width; ++col, ++place) {
            directions[place] = NoDirection;
            if (costs[place] == Unreachable) continue;
            const int horizontal = blocks.horizontalBlocks[place], vertical = blocks.verticalBlocks[place];
            int best = Unreachable;
            int bestBlocks = 0;
            for (const std::size_t i : vertical < horizontal ? UpAndDownFirst : SidewaysFirst) {
                const std::size_t next = place + static_cast<std::size_t>(sides[i]);
                const int nextBlocks = blocks.allBlocks[next];
                // In the open, the way with more room around it is taken.
                const bool isRoomier = horizontal == vertical && costs[next] == best && best != Unreachable &&
                                       nextBlocks < bestBlocks;
                if (costs[next] >= best && !isRoomier) continue;
                best = costs[next];
                bestBlocks = nextBlocks;
                directions[place] = Sides[i].direction;
            }
        }
    }
    MarkEnds(layer);
}

/// Removes the directions where the way ends, and lets all cells around the portal point straight to its
/// middle.
void FlowField::MarkEnds(std::size_t layer) {
    const Terrain& terrain = field.GetTerrain();
    std::vector<std::uint8_t>& directions = layers[layer].directions;
    const auto end = [&](const TileBase& tile) {
        directions[terrain.PlaceOf(tile.Row(), tile.Col())] = NoDirection;
    };

    for (const Tile* portal : terrain.portalTiles) {
        const std::size_t place = terrain.PlaceOf(portal->Row(), portal->Col());
        if (layers[layer].costs[place] == Unreachable) continue;
        const auto toFinish = std::ranges::find_if(Sides, [&](const Side& side) {
            const Tile* next = field.GetTile(portal->Row() + side.row, portal->Col() + side.col);
            return next && next->IsFinishPoint && next->FinishPointID == route.FinishPointID;
        });
        if (toFinish != Sides.end()) directions[place] = toFinish->direction;
    }
    if (RouteIndex >= RouteInfo::Boss && !route.FinishPoints.empty()) end(*route.FinishPoints.front());
    if (RouteIndex == RouteInfo::Barricades) {
        for (const TileBase* tile : field.BarricadeTiles()) {
            if (!tile->IsTileMoving) end(*tile);
        }
    }
    if (RouteIndex == RouteInfo::DestroyableWalls) {
        for (const Tile* wall : terrain.destroyableWalls)
            end(*wall);
    }
    for (const Tile* finish : terrain.finishTiles) {
        if (finish->FinishPointID == route.FinishPointID ||
            GameManager::Instance().gameMode == GameMode::Challenge)
            end(*finish);
    }
}

bool FlowField::IsTilePositionValid(int row, int col) const {
    return field.IsTilePositionValid(row, col);
}

std::uint8_t FlowField::GetFlowVector(bool isFlying, int row, int col) const {
    if (!IsTilePositionValid(row, col)) return NoDirection;
    return LayerOf(isFlying).directions[field.GetTerrain().PlaceOf(row, col)];
}

std::uint8_t FlowField::GetFlowVector(bool isFlying, float x, float y) const {
    return GetFlowVector(isFlying, MapConstants::CellOf(y), MapConstants::CellOf(x));
}

int FlowField::GetIntegrationValue(int row, int col) const {
    return IsTilePositionValid(row, col) ? layers[0].costs[field.GetTerrain().PlaceOf(row, col)]
                                         : Unreachable;
}

std::optional<Vec2> FlowField::GetExactTargetPoint(bool isFlying, float x, float y) const {
    int row = MapConstants::CellOf(y), col = MapConstants::CellOf(x);
    if (!IsTilePositionValid(row, col)) return std::nullopt;
    const std::uint8_t direction = GetFlowVector(isFlying, row, col);
    if (direction != NoDirection) {
        row += MapConstants::DIRECTION_ROWOFFSET[direction];
        col += MapConstants::DIRECTION_COLOFFSET[direction];
    }
    return Field::GetTilePosition(row, col);
}

std::optional<Vec2> FlowField::GetTargetPoint(bool isFlying, float x, float y, float delayTime) {
    if (RouteIndex == RouteInfo::Barricades) return GetExactTargetPoint(isFlying, x, y);
    const int row = MapConstants::CellOf(y), col = MapConstants::CellOf(x);
    if (!IsTilePositionValid(row, col)) return std::nullopt;

    Layer& layer = LayerOf(isFlying);
    SmoothedFlow& smoothed = layer.smoothed[field.GetTerrain().PlaceOf(row, col)];
    const bool isOld = !smoothed.target || smoothed.generation != field.FlowFieldUniqueIndex();
    if (isOld && GameManager::Instance().gameTime >= delayTime)
        smoothed = {CalcSmoothedFlowField(layer, row, col), field.FlowFieldUniqueIndex()};
    if (!smoothed.target) return std::nullopt;
    return PointOf(*smoothed.target);
}

std::optional<Vec2> FlowField::LookAhead(int row, int col) const {
    const Vec2 middle = Field::GetTilePosition(row, col);
    if (RouteIndex == RouteInfo::Barricades) return GetExactTargetPoint(false, middle.x, middle.y);
    const std::optional<Vec2> cell = CalcSmoothedFlowField(LayerOf(false), row, col);
    return cell ? std::optional(PointOf(*cell)) : std::nullopt;
}

std::optional<Vec2> FlowField::CalcSmoothedFlowField(const Layer& layer, int row, int col) const {
    Tile& tile = *field.GetTile(row, col);
    if ((tile.IsFinishPoint || tile.IsNearFinishPoint) && tile.FinishPointID == route.FinishPointID)
        return tile.TargetPointOverride();

    const Terrain& terrain = field.GetTerrain();
    std::optional<Vec2> farthest;
    int stepRow = row, stepCol = col;
    while (true) {
        const std::size_t place = terrain.PlaceOf(stepRow, stepCol);
        const std::uint8_t direction = layer.directions[place];
        // On a loop, the cell where a leg ends has a direction too, so its cost of 0 tells the end.
        if (direction == NoDirection || (farthest && layer.costs[place] == 0)) return farthest;
        stepRow += MapConstants::DIRECTION_ROWOFFSET[direction];
        stepCol += MapConstants::DIRECTION_COLOFFSET[direction];
        if (!IsTilePositionValid(stepRow, stepCol)) return farthest;
        if (farthest && !IsLineClear(layer, row, col, stepRow, stepCol)) return farthest;
        farthest = Vec2{static_cast<float>(stepCol), static_cast<float>(stepRow)};
    }
}

/// Tells whether the straight line between two cells is clear. Cells without a direction block it, and so
/// does a corner that it cuts.
bool FlowField::IsLineClear(const Layer& layer, int fromRow, int fromCol, int toRow, int toCol) const {
    const Terrain& terrain = field.GetTerrain();
    int x0 = fromCol, y0 = fromRow, x1 = toCol, y1 = toRow;
    const bool isSteep = std::abs(y1 - y0) > std::abs(x1 - x0);
    if (isSteep) {
        std::swap(x0, y0);
        std::swap(x1, y1);
    }
    if (x0 > x1) {
        std::swap(x0, x1);
        std::swap(y0, y1);
    }
    const auto isBlocked = [&](int x, int y) {
        const int row = isSteep ? x : y, col = isSteep ? y : x;
        return IsTilePositionValid(row, col) && layer.directions[terrain.PlaceOf(row, col)] == NoDirection;
    };

    const int dx = x1 - x0, dy = std::abs(y1 - y0), yStep = y0 < y1 ? 1 : -1;
    int error = 0, y = y0;
    for (int x = x0; x != x1 || y != y1; ++x) {  // the last cell may be closed
        if (x > x1 || isBlocked(x, y)) return x > x1;
        error += dy;
        if (2 * error < dx) continue;
        if (isBlocked(x + 1, y)) return false;
        y += yStep;
        if (isBlocked(x, y)) return false;
        error -= dx;
    }
    return true;
}
