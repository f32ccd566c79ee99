#pragma once

#include <vector>

#include "battle/map/field/Grid.h"
#include "battle/map/format/MapDataStruct.h"
#include "battle/map/moving/TileMoving.h"

class Unit;

/// A block of tiles that slides to and fro, or in a loop, over the grid. Its floor carries enemies and traps
/// over lava. Its walls break barricades, and crush units that they press against another wall.
class MovingPlatform final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::MovingFloors;

    /// Returns why no platform can be built from the record; empty when one can.
    static std::string_view FindFault(const Field& field, const MovingPlatformData& data);
    void Init(Field& grid, const MovingPlatformData& data);
    /// Moves the platform and its route by that many cells, because the map has grown.
    void MovePosition(int row, int col);
    /// Removes its traps and uncovers the lava below it. Must be called before it is destroyed.
    void Leave();

    /// Returns null outside the platform. A border of gaps surrounds it, so the record's lower left cell is
    /// (1, 1).
    TileMoving* GetTile(int row, int col) const {
        return IsTilePositionValid(row, col) ? tiles(row, col) : nullptr;
    }
    bool IsTilePositionValid(int row, int col) const { return tiles.Has(row, col); }
    /// Returns the platform's floor or wall at that point, or null.
    TileMoving* IsCursorOnTile(float x, float y) const;
    const Grid<TileMoving*>& Tiles() const { return tiles; }
    Field& GetField() const { return *field; }

    // Cells that no way may lead over for now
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
    float tilePerSecond = 0.0f;       // check points a second
    float positionCursor = 0.0f;      // 1.5: halfway from the second check point to the third
    float stopTime = 0.0f;
    float waitingTimer = 0.0f;
    int lowestRow = 0;  // the grid's row under the platform's row 0
    bool isRouteLooped = false;
    bool onCounterDirection = false;
    bool isOverlapStale = true;
};
