#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "battle/map/field/FlowField.h"
#include "battle/map/field/Grid.h"
#include "battle/map/field/RouteInfo.h"
#include "battle/map/format/MapDataStruct.h"
#include "battle/map/tiles/Terrain.h"
#include "battle/map/tiles/Tile.h"
#include "engine/base/CallBack.h"
#include "engine/scene/Component.h"

class FieldPainter;
class MovingPlatform;
class Trap;
struct TrapSheet;
enum class PathWispType;

/// The battlefield's grid: its tiles, the ways across them, and the traps on them. If any cell has changed,
/// all ways are found anew, once, late in the frame.
class Field final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::BattleGrid;
    /// The shapes of the area that a skill reaches.
    enum class GetRangeTileType { None, HorizontalOnce, Sudoku, Cross };

    struct CartRail {
        std::vector<Tile*> route;
        float interval = 0.0f;  // game seconds between two carts
        float seconds = 0.0f;   // since the last one
    };

    Field();
    ~Field() override;

    // ---- Building it

    /// Builds the field, also in place of an older one, whose traps are removed. Throws std::runtime_error
    /// when no battlefield can be built from the record. A thing that doesn't fit is left out.
    void Init(const MapDataStruct& map);
    /// Tells what was left out, and why.
    const std::vector<std::string>& Faults() const { return faults; }
    /// Makes a tile of that kind at the cell's place, on a used object if there is one. With `addToTiles` it
    /// becomes the cell's tile; with `destroyPrevious` the cell's old tile is destroyed.
    Tile* SetTile(int row, int col, TileType type, bool destroyPrevious, bool addToTiles);
    /// Takes a tile with its traps off the map and keeps its object for later use. Nothing points at the tile
    /// any more.
    void RemoveTile(Tile* tile);
    /// Replaces the grid by one of another size: rows and columns were added or removed at any side. The
    /// caller has already moved the remaining tiles to their new cells.
    void SetTiles(Grid<Tile*> newTiles);
    /// Makes every route of the map end on that tile. `SetTiles` must follow.
    void MoveFinish(Tile& finish);
    void MatchNearFinishPoint();
    void MatchConnectedTiles();
    void MatchPassable();
    /// Marks the ends of the rails. Carts run on them unless `casual` is set.
    void InitRails(const std::vector<RailData>& rails, bool casual);
    void InitCartRails(const RailData& rail);
    void InitDecorations(const std::vector<DecorationData>& decorations);
    /// Returns the new platforms, with null in the place of each broken record.
    std::vector<MovingPlatform*> InitMovingPlatforms(const std::vector<MovingPlatformData>& platforms);
    /// Removes the platform and its traps.
    void RemoveMovingPlatform(MovingPlatform& platform);
    void InitHeavyPlatforms(const std::vector<HeavyPlatformData>& platforms);
    void InitPrebuiltTraps(const std::vector<PrebuiltTrapData>& traps);
    static TileType MatchTileTypeByString(char character);
    static Direction SpikesOf(char character);

    // ---- Finding tiles: these return null outside the grid

    Tile* GetTile(float x, float y) const;
    Tile* GetTile(int row, int col) const;
    TileBase* GetMovingTile(float x, float y) const;
    TileBase* GetMovingTile(int row, int col) const;
    /// Returns the tile of a platform if one is there, else that of the grid.
    TileBase* GetTileOrMovingTile(float x, float y) const;
    TileBase* GetTileOrMovingTile(int row, int col) const;
    bool IsTilePositionValid(int row, int col) const { return tiles.Has(row, col); }
    static Vec2 GetTilePosition(int row, int col);
    /// Returns a key for the cell; there are at most 256 columns.
    static int GetTileHash(int row, int col) { return col | (row << 8); }
    static MapPoint GetPositionFromHash(int hash) { return {hash >> 8, hash & 0xFF}; }
    /// Appends the neighbours that the unit may enter: left, right, below, above, then the corners.
    void GetNeighborList(std::vector<Tile*>& found, int row, int col, bool isFlying,
                         bool includeDiagonal) const;
    /// Fills the list with the centre, then the shape's other tiles, each once.
    void FindRangeTile(TileBase* center, int range, GetRangeTileType shape,
                       std::vector<TileBase*>& found) const;

    // ---- The ways

    bool IsRouteExists(int index) const { return routeInfos.contains(index); }
    /// Throws std::out_of_range when there is no such route.
    RouteInfo& GetRouteInfo(int index) { return routeInfos.at(index); }
    const RouteInfo& GetRouteInfo(int index) const { return routeInfos.at(index); }
    /// Returns null when there is no such route. Keep the route's index rather than the pointer: a new map
    /// has new flow fields.
    FlowField* GetFlowField(int index) const;
    /// Returns the way to a single tile. After a change of the ground it is found anew only when it is asked
    /// for.
    FlowField& WayToTile(Tile& tile);
    /// Adds a way to chosen tiles, as route 500 + `index`. It has no directions before `UpdateExFlowField`.
    FlowField& AddExFlowField(int index, std::vector<Tile*> targets, bool useAir);
    void ChangeExFlowFieldTarget(int index, std::vector<Tile*> targets);
    void UpdateExFlowField(int index);
    FlowField& GetExFlowFieldByIndex(int index) const;
    /// Finds all ways anew. `forceUpdate`: also those of routes that are switched off, and the bosses' way.
    void UpdateFlowField(bool forceUpdate);
    void UpdateBarricadeFlowField();
    /// Returns a push away from closed cells beside the point, which is stronger the nearer they are.
    Vec2 GetObstacleAvoidance(float x, float y, bool isFlying) const;
    /// Returns a bit for each side with a wall or the map's edge: 1 left, 2 right, 4 below, 8 above.
    int GetWallSimpleState(int row, int col) const;
    int GetWallSimpleState(const TileBase* tile) const;
    /// Lets a light run along a route, to show it.
    void CreatePathWisp(int route);

    // ---- What changes during a battle

    /// Must be called after every change of what a cell is.
    void OnTerrainUpdate(TileBase* tile, bool isDestroyableWall);
    /// Breaks the bridges and barricades on cells that a moving object has covered.
    void ReportOverlappedTiles(std::span<const Ref<Tile>> covered);
    /// Lets the drawings of the ground be chosen anew, at most once a frame.
    void Redraw();

    /// Returns null when the cell is taken or there is no such trap. `prepare` is called before the trap's
    /// own Init.
    Trap* InstallTrap(TileBase* place, const TrapSheet& sheet, Direction direction, int posIndex,
                      const std::function<void(Trap&)>& prepare = {}, bool isPrebuilt = false);
    Trap* InstallTrap(TileBase* place, TrapType type, Direction direction, int posIndex,
                      bool isPrebuilt = false, const std::function<void(Trap&)>& prepare = {});
    /// Removes the trap; when `trap` is null, the tile's own trap or else its barricade.
    void RemoveTrap(TileBase* tile, Trap* trap = nullptr);
    /// Tells the field that a barricade was broken and stays there to be rebuilt, or that it stands again.
    void SetBarricade(TileBase& tile, bool stands);

    CallBack<Trap&> OnTrapBuild;
    /// Called after `Init` and `SetTiles`: cells may have other tiles, and tiles other places.
    CallBack<> OnTilesReplaced;

    int Width() const { return tiles.Width(); }
    int Height() const { return tiles.Height(); }
    const Grid<Tile*>& Tiles() const { return tiles; }
    const MapDataStruct& MapData() const { return mapData; }
    std::map<int, RouteInfo>& RouteInfos() { return routeInfos; }
    /// The start tiles, by their characters in the map.
    const std::map<char, std::vector<Tile*>>& StartPoints() const { return startPoints; }
    std::map<char, std::vector<Tile*>>& FinishPoints() { return finishPoints; }
    /// Returns the middle of nine portal cells; without these the first finish, or null.
    Tile* FindPortalTile() const;
    /// The platforms in the order of the map, with null in the place of each broken record.
    const std::vector<MovingPlatform*>& MovingPlatforms() const { return movingPlatforms; }
    std::vector<CartRail>& CartRails() { return cartRails; }
    /// A tile stands here once for each trap on it.
    const std::vector<TileBase*>& TrapTiles() const { return trapTiles; }
    const std::vector<TileBase*>& BarricadeTiles() const { return barricadeTiles; }
    bool IsDestroyableWallExists() const { return !destroyableWalls.empty(); }
    bool IsPassable(int row, int col, bool isFlying) const { return passable[isFlying](row, col); }
    bool IsDynamicObstacle(int row, int col) const { return dynamicObstacles(row, col); }
    /// Grows whenever the ground has changed during the battle.
    int FlowFieldUniqueIndex() const { return terrainGeneration; }
    const Terrain& GetTerrain() const { return terrain; }

    void OnLateFrame() override;

private:
    void Build(const MapDataStruct& map);
    void Clear();
    void ForgetTile(Tile& tile);
    void InitRoutes();
    void InitTiles();
    void MatchDestroyableWalls();
    void InitWeights();
    // These return why they left the record out; empty when they didn't.
    std::string_view InitRail(const RailData& rail, bool casual);
    std::string_view InitDecoration(const DecorationData& decoration);
    std::string_view InitPrebuiltTrap(const PrebuiltTrapData& data);
    void InitLineFlowRoutes();
    void InitFlowFields();
    void AddRoute(int index, std::vector<Tile*> finishPoints, bool useAir);
    Tile& ParseTile(char character, int row, int col);
    void MarkEnd(Tile& tile, char character, int id);
    TileBase* PlaceOfPrebuilt(const PrebuiltTrapData& trap) const;
    void PlaceTrap(Trap& trap, TileBase& place, const TrapSheet& sheet, Direction direction, int posIndex);
    void ReportTrap(const TrapSheet& sheet, TrapType type) const;
    void TakeAwayTrap(TileBase& tile, Trap& trap);
    void RefreshObstacles();
    void ReadTerrain() { terrain.Read(tiles, dynamicObstacles); }
    void SendPathWisps();
    void CreatePathWisp(int route, std::string_view look, PathWispType type);

    MapDataStruct mapData;
    Ref<Object> tileRoot;
    Grid<Tile*> tiles;
    std::vector<Tile*> startTiles;
    std::vector<Tile*> finishTiles;
    std::map<char, std::vector<Tile*>> startPoints;
    std::map<char, std::vector<Tile*>> finishPoints;
    std::map<int, RouteInfo> routeInfos;
    std::map<int, std::unique_ptr<FlowField>> flowFields;
    std::map<const Tile*, int> waysToTiles;  // the numbers of their routes
    int nextWayToTile = RouteInfo::ToTile;
    std::vector<std::string> faults;
    std::vector<CartRail> cartRails;
    std::vector<MovingPlatform*> movingPlatforms;

    std::array<Grid<std::uint8_t>, 2> passable;  // for walking and for flying units
    Grid<std::uint8_t> dynamicObstacles;         // cells with a barricade or a platform
    std::vector<int> obstacles;                  // the same cells as hashes, sorted
    std::vector<int> obstaclesNow;               // work space, kept for its memory
    Terrain terrain;
    bool isTerrainDirty = false;
    int terrainGeneration = 0;

    std::vector<TileBase*> trapTiles;
    std::vector<TileBase*> barricadeTiles;
    std::vector<Tile*> destroyableWalls;
    std::vector<Ref<Object>> tileCache;

    float pathWispSeconds = 0.0f;  // until the next light leaves
    std::size_t pathWispStart = 0;
    FieldPainter* painter = nullptr;
};
