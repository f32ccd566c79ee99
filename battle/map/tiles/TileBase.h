#pragma once

#include <array>
#include <optional>
#include <vector>

#include "battle/map/MapConstants.h"
#include "battle/map/format/MapDataStruct.h"
#include "battle/map/tiles/TileType.h"
#include "core/CallBack.h"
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
    /// Moves it there, with everything that hangs on its object.
    void SetRow(int newRow);
    void SetCol(int newCol);
    /// Both at once, as part of a new grid, which sorts all its tiles afterwards.
    void SetCell(int newRow, int newCol);
    virtual Vec2 LocalPosition() const { return GetObject().LocalPosition(); }
    virtual void SetLocalPosition(Vec2 position);
    /// The grid cell under a tile of a moving platform; of others, their own.
    MapPoint GetMoveTileRealRowAndCol() const;

    // What it is. Destroyed walls and floors are neither.
    bool IsWall() const;
    bool IsFloor() const;
    /// At the map's edge, or beside lava that lies there.
    bool IsBorder() const;
    bool IsLava() const { return tileType == TileType::Lava && !IsPassable; }
    bool IsDestroyable() const;
    /// A wall or a barricade.
    bool IsBlock() const;
    bool IsBarricade() const;
    bool IsUnitPassable(bool isFlying) const { return IsPassable || (isFlying && IsHole); }

    // What may be built
    virtual bool IsWallTrapInstallable() const;
    virtual bool IsFloorTrapInstallable() const;
    virtual bool IsTrapBuildAvailable() const;
    /// A wall in the middle of walls, from which a demon can still come out at a corner.
    virtual bool IsOnlyDemoTrapBuildAvailable() const;

    /// `isRefresh` tells the grid, which then leads everybody another way.
    void ChangeTileType(TileType type, bool isRefresh);
    /// Draws it anew after it or a neighbour has changed.
    virtual void MatchImage();
    /// Lower rows are painted over higher ones; a run of walls stands in the row of its lowest.
    void MatchSortingOrder();
    /// The cells that a hero's skill can go to, and will hit.
    void SetSkillImage(SkillImage image);
    void MatchNearStart();
    /// So many more floor tiles of platforms lie over this lava; or fewer.
    void AddPlatformFloors(int more);
    /// Lava can be walked on while a bridge or a platform lies over it.
    void MatchCover() { IsPassable = decorationBride || platformFloors > 0; }

    TileType tileType = TileType::Count;
    /// By direction; none beyond the edge.
    std::array<TileBase*, 8> ConnectedTiles = {};
    bool IsStartingPoint = false;
    bool IsFinishPoint = false;
    int StartPointID = -1;
    int FinishPointID = -1;
    bool IsPassable = true;
    bool IsHole = false;  // stops those who walk, not those who fly
    std::array<int, 5> BonusWeight = {};
    int SortingOrder = 0;
    bool IsNearStart = false;    // a start, or beside one: nobody builds there
    bool IsAroundStart = false;  // beside a start, or at its corner
    bool IsNearFinishPoint = false;
    bool IsTileMoving = false;
    bool IsLoadRoleSkill = false;
    bool IsCollisionDecoration_Box = false;
    float bannedUntil = 0.0f;  // game time up to which its trap can be neither sold nor upgraded
    SkillImage skillImage = SkillImage::None;
    bool isLane = false;                   // enemies will walk here
    bool isGray = false;                   // of a map piece that isn't confirmed yet
    std::vector<DecorationData> pictures;  // decorations that only lie there
    int look = 0;                          // chooses among its drawings, also after it was moved

    RailTileType railTileType = RailTileType::None;
    RailType railType = RailType::Cart;
    float RailInterval = 0.0f;
    int RailDirection = -1;
    int RailColor = 0;
    TileBase* RailTargetTile = nullptr;
    Ref<Tunnel> tunnel;

    Ref<Decoration> decoration;
    Ref<Decoration_Box> decorationBride;
    bool isChosenForBridge = false;  // by a builder; no other one tries

    std::optional<PrebuiltTrapData> prebuiltTrapData;
    Ref<Trap> InstalledTrap;
    Ref<Trap> TrapInstallableBarricade;  // a barricade that another trap may stand on
    CallBack<Trap&> OnTrapBuild;

    /// The grid that it is part of, or that its platform moves over.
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
