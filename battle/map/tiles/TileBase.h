#pragma once

#include <array>
#include <optional>
#include <vector>

#include "battle/map/MapConstants.h"
#include "battle/map/format/MapDataStruct.h"
#include "battle/map/tiles/TileType.h"
#include "engine/base/CallBack.h"
#include "engine/scene/Object.h"

class BoxCollider;
class Decoration;
class Decoration_Box;
class Field;
class Trap;
class Tunnel;

/// What the player sees of a cell while a hero's skill is dragged over the map.
enum class SkillImage { None, ReleaseArea, Rectangle, InvalidTip };

/// A cell of the battlefield, or of a moving platform: what it is, who may pass, and what was built on it.
/// Its place is the middle of the cell.
class TileBase : public Component {
public:
    int Row() const { return row; }
    int Col() const { return col; }
    /// Moves the tile to another row or column, with everything that hangs on its object.
    void SetRow(int newRow);
    void SetCol(int newCol);
    /// Moves it without updating its sorting order: for new grids, which sort all their tiles afterwards.
    void SetCell(int newRow, int newCol);
    virtual Vec2 LocalPosition() const { return GetObject().LocalPosition(); }
    virtual void SetLocalPosition(Vec2 position);
    /// Returns the grid cell at the tile's place: for a tile of a moving platform, the cell under it.
    MapPoint GetMoveTileRealRowAndCol() const;

    // What kind of cell it is. Destroyed walls and floors are neither wall nor floor.
    bool IsWall() const;
    bool IsFloor() const;
    /// Tells whether the cell lies at the map's edge, or beside lava that does.
    bool IsBorder() const;
    bool IsLava() const { return tileType == TileType::Lava && !IsPassable; }
    bool IsDestroyable() const;
    /// Tells whether the cell is a wall or has a barricade.
    bool IsBlock() const;
    bool IsBarricade() const;
    bool IsUnitPassable(bool isFlying) const { return IsPassable || (isFlying && IsHole); }

    // What may be built
    virtual bool IsWallTrapInstallable() const;
    virtual bool IsFloorTrapInstallable() const;
    virtual bool IsTrapBuildAvailable() const;
    /// Tells whether it is a wall amid walls, where only demons fit: they can still come out at a corner.
    virtual bool IsOnlyDemoTrapBuildAvailable() const;

    /// `isRefresh`: the grid is told, and finds the ways anew.
    void ChangeTileType(TileType type, bool isRefresh);
    /// Lets the cell be drawn anew after it or a neighbour has changed.
    virtual void MatchImage();
    /// Sets its place in the drawing order. Lower rows are drawn over higher ones, and walls above each other
    /// stand in the row of the lowest.
    void MatchSortingOrder();
    /// Shows whether a hero's skill can go to the cell, or will hit it.
    void SetSkillImage(SkillImage image);
    void MatchNearStart();
    /// Counts the floor tiles of platforms over this lava: `more` have come, or have left when it is
    /// negative.
    void AddPlatformFloors(int more);
    /// Lava can be walked on while a bridge or a platform lies over it.
    void MatchCover() { IsPassable = decorationBride || platformFloors > 0; }

    TileType tileType = TileType::Count;
    /// The neighbours by direction; null beyond the edge.
    std::array<TileBase*, 8> ConnectedTiles = {};
    bool IsStartingPoint = false;
    bool IsFinishPoint = false;
    int StartPointID = -1;
    int FinishPointID = -1;
    bool IsPassable = true;
    bool IsHole = false;  // stops walking units, not flying ones
    std::array<int, 5> BonusWeight = {};
    int SortingOrder = 0;
    bool IsNearStart = false;    // a start, or beside one: nothing can be built there
    bool IsAroundStart = false;  // beside a start, or at its corner
    bool IsNearFinishPoint = false;
    bool IsTileMoving = false;
    bool IsLoadRoleSkill = false;
    bool IsCollisionDecoration_Box = false;
    float bannedUntil = 0.0f;  // game time up to which its trap can be neither sold nor upgraded
    SkillImage skillImage = SkillImage::None;
    bool isLane = false;                   // enemies will walk here
    bool isGray = false;                   // of a map piece that isn't confirmed yet
    std::vector<DecorationData> pictures;  // decorations that are only pictures
    int look = 0;                          // chooses among its drawings; stays the same when the tile moves

    RailTileType railTileType = RailTileType::None;
    RailType railType = RailType::Cart;
    float RailInterval = 0.0f;
    int RailDirection = -1;
    int RailColor = 0;
    TileBase* RailTargetTile = nullptr;
    Ref<Tunnel> tunnel;

    Ref<Decoration> decoration;
    Ref<Decoration_Box> decorationBride;
    bool isChosenForBridge = false;  // a builder is about to, so no other one tries

    std::optional<PrebuiltTrapData> prebuiltTrapData;
    Ref<Trap> InstalledTrap;
    Ref<Trap> TrapInstallableBarricade;  // a barricade that another trap may stand on
    CallBack<Trap&> OnTrapBuild;

    /// The grid that the tile is part of, or that its platform moves over.
    Field* field = nullptr;

protected:
    bool isDestroyed = false;

private:
    void Become(ObjectLayer layer, bool isPassable, bool isHole);
    void SetCollider(bool isThere);

    int row = 0;
    int col = 0;
    int platformFloors = 0;
    BoxCollider* collider = nullptr;
};
