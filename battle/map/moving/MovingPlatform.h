#pragma once

#include <vector>

#include "battle/map/field/Grid.h"
#include "battle/map/format/MapDataStruct.h"
#include "battle/map/moving/TileMoving.h"

class Unit;

/// A block of tiles that slides to and fro, or round, over the grid. Its floor carries enemies and traps over
/// lava; its walls break barricades and crush whom they press against another wall.
class MovingPlatform final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::MovingFloors;

    /// Empty when a platform can be built from the record there; else why not.
    static std::string_view FindFault(const Field& field, const MovingPlatformData& data);
    void Init(Field& grid, const MovingPlatformData& data);
    /// With its route, by that many cells: the map has grown.
    void MovePosition(int row, int col);
    /// Gives the lava back and takes its traps along, before it is destroyed.
    void Leave();

    /// With a border of gaps: the record's lower left cell is (1, 1). None outside.
    TileMoving* GetTile(int row, int col) const {
        return IsTilePositionValid(row, col) ? tiles(row, col) : nullptr;
    }
    bool IsTilePositionValid(int row, int col) const { return tiles.Has(row, col); }
    /// Its floor or wall at that point, if there is one.
    TileMoving* IsCursorOnTile(float x, float y) const;
    const Grid<TileMoving*>& Tiles() const { return tiles; }
    Field& GetField() const { return *field; }

    // Cells that no way leads over for now
    std::vector<Ref<Tile>> OverlappedTiles;      // under its walls
    std::vector<Ref<Tile>> OverlappedLavaTiles;  // under its floor
    bool IsStart = false;

    void OnLateFrame() override;

private:
    /// Floor tiles side by side, which are searched for riders as one.
    struct FloorStrip {
        Vec2 middle;  // within the platform
        Vec2 size;
    };

    void InitRoute(const MovingPlatformData& data);
    void InitTiles(const std::vector<std::string>& terrain);
    void InitFloorStrips();
    void InitLook();
    void OnTilesReplaced() { isOverlapStale = true; }

    void Move(float seconds);
    float Speed() const;
    void CarryUnits(Vec2 way);
    void TurnAtEnd();
    void UpdateSortingOrder();

    void CheckTileOverlap(Vec2 moveOffset);
    void CoverLava(Vec2 heading);
    void CoverWithWall(const TileMoving& wall, Vec2 place);
    void Crush(const TileMoving& wall, Vec2 place, Vec2 heading);

    Field* field = nullptr;
    Grid<TileMoving*> tiles;
    std::vector<FloorStrip> floorStrips;
    std::vector<Vec2> checkPoints;
    std::vector<Unit*> moveUnitList;  // work space
    float tilePerSecond = 0.0f;       // check points
    float positionCursor = 0.0f;      // between the check points
    float stopTime = 0.0f;
    float waitingTimer = 0.0f;
    int lowestRow = 0;  // of the grid, under its own row 0
    bool isRouteLooped = false;
    bool onCounterDirection = false;
    bool isOverlapStale = true;
};
