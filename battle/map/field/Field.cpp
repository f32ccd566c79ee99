#include "battle/map/field/Field.h"

#include <algorithm>

#include "battle/map/decorations/Decoration.h"
#include "battle/map/format/FormatMapData.h"
#include "battle/map/moving/Tunnel.h"
#include "battle/map/tiles/FieldPainter.h"
#include "battle/map/tiles/Tile_Destroyable.h"
#include "battle/traps/Trap.h"
#include "core/state/GameManager.h"

// How the grid is built. FieldRefresh.cpp keeps it up to date, FieldQueries.cpp answers questions about it,
// and FieldTraps.cpp builds on it.

namespace {

constexpr int FirstStartId = 10;  // the digit A
constexpr int FirstFinishId = 7;

/// Returns the value of a hexadecimal digit; -1 for any other character.
int DigitOf(char character) {
    if (character >= '0' && character <= '9') return character - '0';
    if (character >= 'A' && character <= 'F') return character - 'A' + 10;
    if (character >= 'a' && character <= 'f') return character - 'a' + 10;
    return -1;
}

RouteInfo RouteFrom(const std::vector<std::string>& points, int index) {
    const auto id = [&](std::size_t i) { return std::stoi(points[i], nullptr, 16); };
    RouteInfo route;
    route.Index = index;
    route.StartPointID = id(0);
    if (points.size() == 2 || points.size() == 3) route.FinishPointID = id(points.size() - 1);
    if (points.size() == 3) route.CheckPointID = id(1);
    return route;
}

}  // namespace

Field::Field() = default;
Field::~Field() = default;

Direction Field::SpikesOf(char character) {
    switch (character) {
        case 'M':
            return Direction::Up;
        case '{':
            return Direction::Left;
        case '}':
            return Direction::Right;
        default:
            return Direction::Down;
    }
}

TileType Field::MatchTileTypeByString(char character) {
    switch (character) {
        case '#':
            return TileType::DestroyableFloor;
        case '@':
            return TileType::DestroyableWall;
        case '-':
        case '+':
            return TileType::Lava;
        case 'M':
        case 'W':
        case '{':
        case '}':
            return TileType::SpikedWall;
        case '<':
        case '>':
        case 'V':
        case '^':
            return TileType::Floor;
        default:
            break;
    }
    const int digit = DigitOf(character);
    if (digit == 4 || digit >= FirstStartId) return TileType::Floor;
    if (digit >= FirstFinishId) return TileType::Portal;
    return static_cast<TileType>(digit);
}

void Field::Init(const MapDataStruct& map) {
    CheckMap(map);
    try {
        Build(map);
    } catch (...) {
        Clear();  // the frames until the battle is left must not meet half a field
        throw;
    }
}

void Field::Build(const MapDataStruct& map) {
    Clear();
    mapData = map;
    InitRoutes();
    InitTiles();
    InitLineFlowRoutes();
    InitWeights();
    MatchNearFinishPoint();
    MatchConnectedTiles();
    MatchPassable();
    InitRails(mapData.Rails.value_or(std::vector<RailData>{}), false);
    InitDecorations(mapData.Decorations.value_or(std::vector<DecorationData>{}));
    InitFlowFields();
    InitMovingPlatforms(mapData.MovingPlatformDatas.value_or(std::vector<MovingPlatformData>{}));
    InitHeavyPlatforms(mapData.HeavyPlatformDatas.value_or(std::vector<HeavyPlatformData>{}));
    InitPrebuiltTraps(mapData.PrebuiltTrapDatas.value_or(std::vector<PrebuiltTrapData>{}));
    painter->Show(*this);
    OnTilesReplaced();
}

void Field::Clear() {
    for (TileBase* tile : std::vector(trapTiles))
        RemoveTrap(tile);
    flowFields.clear();
    routeInfos.clear();
    waysToTiles.clear();
    faults.clear();
    cartRails.clear();
    movingPlatforms.clear();
    tileCache.clear();
    startTiles.clear();
    finishTiles.clear();
    startPoints.clear();
    finishPoints.clear();
    barricadeTiles.clear();
    destroyableWalls.clear();
    obstacles.clear();
    terrainGeneration = 0;
    if (tileRoot) tileRoot->DestroyNow();
    tiles = {};
}

void Field::InitRoutes() {
    int index = 0;
    for (const std::vector<std::string>& points : *mapData.Routes) {
        routeInfos[index] = RouteFrom(points, index);
        ++index;
    }
    if (index >= 2) routeInfos[RouteInfo::Boss] = RouteFrom((*mapData.Routes)[1], RouteInfo::Boss);
}

void Field::InitTiles() {
    tileRoot = &GetObject().AddChild("Tiles");
    painter = &tileRoot->Add<FieldPainter>();

    const std::vector<std::string>& rows = *mapData.Field;
    const int height = static_cast<int>(rows.size()), width = static_cast<int>(rows.front().size());
    tiles = Grid<Tile*>(height, width, nullptr);
    dynamicObstacles = Grid<std::uint8_t>(height, width);
    for (int row = 0; row < height; ++row) {
        const std::string& text = rows[static_cast<std::size_t>(height - 1 - row)];
        for (int col = 0; col < width; ++col)
            ParseTile(text[static_cast<std::size_t>(col)], row, col);
    }
}

Tile& Field::ParseTile(char character, int row, int col) {
    const TileType type = MatchTileTypeByString(character);
    Tile& tile = *SetTile(row, col, type, true, true);
    if (type == TileType::SpikedWall) tile.Direction = SpikesOf(character);
    const int id = DigitOf(character);
    if (id >= FirstFinishId) MarkEnd(tile, character, id);
    return tile;
}

/// Marks the tile as a start or a finish, and adds it to the routes that it belongs to.
void Field::MarkEnd(Tile& tile, char character, int id) {
    if (id >= FirstStartId) {
        tile.IsStartingPoint = true;
        tile.StartPointID = id;
        startTiles.push_back(&tile);
        startPoints[character].push_back(&tile);
    } else {
        tile.IsFinishPoint = true;
        tile.FinishPointID = id;
        finishTiles.push_back(&tile);
        finishPoints[character].push_back(&tile);
    }
    for (auto& [index, route] : routeInfos) {
        if (id == route.StartPointID) {
            route.StartingPoints.push_back(&tile);
        } else if (id == route.FinishPointID) {
            route.FinishPoints.push_back(&tile);
        }
    }
}

Tile* Field::SetTile(int row, int col, TileType type, bool destroyPrevious, bool addToTiles) {
    if (!tiles.Has(row, col) && addToTiles) return nullptr;
    if (destroyPrevious && tiles.Has(row, col) && tiles(row, col)) {
        Tile& previous = *tiles(row, col);
        ForgetTile(previous);
        previous.GetObject().Destroy();
    }
    const bool isDestroyable = type == TileType::DestroyableFloor || type == TileType::DestroyableWall;
    std::erase_if(tileCache, [](const Ref<Object>& object) { return !object; });
    Object* object = nullptr;
    if (isDestroyable || tileCache.empty()) {
        object = &tileRoot->AddChild("Tile");
    } else {
        object = tileCache.front().Get();
        tileCache.erase(tileCache.begin());
        object->SetActive(true);
    }

    Tile& tile = isDestroyable ? object->Add<Tile_Destroyable>() : object->Add<Tile>();
    tile.field = this;
    tile.look = GetTileHash(row, col);
    tile.SetRow(row);
    tile.SetCol(col);
    tile.ChangeTileType(type, false);
    if (isDestroyable) static_cast<Tile_Destroyable&>(tile).Init();
    if (addToTiles) tiles(row, col) = &tile;
    return &tile;
}

void Field::RemoveTile(Tile* tile) {
    if (!tile) return;
    ForgetTile(*tile);
    Object& object = tile->GetObject();
    while (object.ChildCount() > 0)
        object.Child(0).DestroyNow();
    while (!object.Components().empty())  // the object's next tile begins with a clean slate
        object.Remove(*object.Components().back());
    object.SetActive(false);
    tileCache.push_back(&object);
}

void Field::ForgetTile(Tile& tile) {
    if (tile.tunnel) tile.tunnel->Collapse();
    RemoveTrap(&tile);  // first the trap, then the barricade below it
    RemoveTrap(&tile);
    if (GetTile(tile.Row(), tile.Col()) == &tile) tiles(tile.Row(), tile.Col()) = nullptr;
    for (TileBase* next : tile.ConnectedTiles) {
        if (next) std::ranges::replace(next->ConnectedTiles, &tile, nullptr);
    }
    if (tile.RailTargetTile) tile.RailTargetTile->RailTargetTile = nullptr;
    if (const auto way = waysToTiles.extract(&tile)) {
        flowFields.erase(way.mapped());
        routeInfos.erase(way.mapped());
    }
    for (auto& [index, route] : routeInfos) {
        std::erase(route.StartingPoints, &tile);
        std::erase(route.FinishPoints, &tile);
    }
    for (auto* points : {&startPoints, &finishPoints}) {
        for (auto& [character, list] : *points)
            std::erase(list, &tile);
    }
    for (std::vector<Tile*>* list : {&startTiles, &finishTiles, &destroyableWalls})
        std::erase(*list, &tile);
    std::erase_if(cartRails,
                  [&tile](const CartRail& rail) { return std::ranges::count(rail.route, &tile) > 0; });
}

void Field::SetTiles(Grid<Tile*> newTiles) {
    tiles = std::move(newTiles);
    dynamicObstacles = Grid<std::uint8_t>(Height(), Width());
    obstacles.clear();
    MatchNearFinishPoint();
    MatchConnectedTiles();
    for (Tile* tile : tiles) {
        if (tile->decoration) tile->decoration->Reset();
    }
    MatchPassable();
    MatchDestroyableWalls();
    ReadTerrain();
    for (auto& [index, flowField] : flowFields) {
        if (index < RouteInfo::ToTile) flowField->ResetFieldTiles();
    }
    UpdateFlowField(true);
    painter->Show(*this);
    OnTilesReplaced();
}

void Field::MoveFinish(Tile& finish) {
    const int id = finishTiles.empty() ? -1 : finishTiles.back()->FinishPointID;
    for (Tile* tile : tiles) {
        if (!tile) continue;
        tile->IsFinishPoint = tile->IsNearFinishPoint = false;
        tile->FinishPointID = -1;
    }
    finish.IsFinishPoint = true;
    finish.FinishPointID = id;
    finishTiles = {&finish};
    for (auto& [character, list] : finishPoints)
        list = finishTiles;
    for (auto& [index, route] : routeInfos) {
        if (index >= RouteInfo::DestroyableWalls && index != RouteInfo::Boss) continue;
        route.FinishPoints = finishTiles;
        route.FinishPointID = id;
    }
}

void Field::MatchDestroyableWalls() {
    destroyableWalls.clear();
    for (Tile* tile : tiles) {
        if (tile->tileType == TileType::DestroyableWall && tile->IsDestroyable())
            destroyableWalls.push_back(tile);
    }
    if (!IsRouteExists(RouteInfo::DestroyableWalls)) {
        if (destroyableWalls.empty()) return;
        AddRoute(RouteInfo::DestroyableWalls, {}, false);
    }
    GetRouteInfo(RouteInfo::DestroyableWalls).FinishPoints = destroyableWalls;
    GetFlowField(RouteInfo::DestroyableWalls)->Enabled = !destroyableWalls.empty();
}

/// Marks the portal cells beside a finish: units go from them straight to the finish.
void Field::MatchNearFinishPoint() {
    for (Tile* finish : tiles) {
        if (!finish->IsFinishPoint) continue;
        for (std::size_t direction = 0; direction < 8; ++direction) {
            Tile* next = GetTile(finish->Row() + MapConstants::DIRECTION_ROWOFFSET[direction],
                                 finish->Col() + MapConstants::DIRECTION_COLOFFSET[direction]);
            if (!next || next->tileType != TileType::Portal) continue;
            next->IsNearFinishPoint = true;
            if (!next->IsFinishPoint) next->FinishPointID = finish->FinishPointID;
        }
    }
}

void Field::MatchConnectedTiles() {
    for (Tile* tile : tiles) {
        for (std::size_t direction = 0; direction < 8; ++direction) {
            tile->ConnectedTiles[direction] =
                GetTile(tile->Row() + MapConstants::DIRECTION_ROWOFFSET[direction],
                        tile->Col() + MapConstants::DIRECTION_COLOFFSET[direction]);
        }
    }
    for (Tile* tile : tiles) {
        tile->MatchSortingOrder();
        tile->MatchNearStart();
    }
}

void Field::MatchPassable() {
    for (const bool isFlying : {false, true}) {
        passable[isFlying] = Grid<std::uint8_t>(Height(), Width());
        for (const Tile* tile : tiles)
            passable[isFlying](tile->Row(), tile->Col()) = tile->IsUnitPassable(isFlying);
    }
}

void Field::InitWeights() {
    if (!mapData.Weights) return;
    for (const auto& [layer, rows] : *mapData.Weights) {
        for (Tile* tile : tiles) {
            const std::string& text = rows[static_cast<std::size_t>(Height() - 1 - tile->Row())];
            tile->BonusWeight[static_cast<std::size_t>(layer)] =
                FormatMapData::WeightOf(text[static_cast<std::size_t>(tile->Col())]);
        }
    }
}

/// Makes the routes of a map with one start and no finish: a loop from point to point.
void Field::InitLineFlowRoutes() {
    if (startTiles.size() != 1 || !finishTiles.empty() || !mapData.LineFlowPoint) return;
    const std::vector<MapPoint>& points = *mapData.LineFlowPoint;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const MapPoint& from = points[i];
        const MapPoint& to = points[(i + 1) % points.size()];
        Tile* start = GetTile(from[0], from[1]);
        Tile* finish = GetTile(to[0], to[1]);
        if (!start || !finish) throw std::runtime_error("\"lineFlowPoint\" has a point off the map");
        RouteInfo route;
        route.Index = RouteInfo::LineFlow + static_cast<int>(i);
        route.StartingPoints = {start};
        route.FinishPoints = {finish};
        routeInfos[route.Index] = std::move(route);
    }
}

void Field::InitFlowFields() {
    ReadTerrain();
    for (const auto& [index, route] : routeInfos)
        flowFields[index] = std::make_unique<FlowField>(index, *this, true);
    AddRoute(RouteInfo::Barricades, {}, true);
    MatchDestroyableWalls();
    const GameStateStruct state = GameManager::Instance().GameState();
    if (state != GameStateStruct::MapEdit && state != GameStateStruct::MapChange) UpdateFlowField(true);
}

void Field::AddRoute(int index, std::vector<Tile*> finishPoints, bool useAir) {
    RouteInfo& route = routeInfos[index];
    route.Index = index;
    route.FinishPoints = std::move(finishPoints);
    flowFields[index] = std::make_unique<FlowField>(index, *this, useAir);
}
