/*
 * Sets up one cell of a moving platform, tests points against it in world space and keeps its
 * drawing order in step with the grid rows it passes over.
 */
#include "battle/map/moving/TileMoving.h"

#include <cmath>

#include "battle/map/MapConstants.h"
#include "battle/map/field/Field.h"
#include "battle/map/moving/MovingPlatform.h"
#include "battle/traps/Trap.h"

void TileMoving::Init(MovingPlatform& parent, int tileRow, int tileCol, TileType type) {
    IsTileMoving = true;
    Parent = &parent;
    field = &parent.GetField();
    look = Field::GetTileHash(tileRow, tileCol);
    SetRow(tileRow);
    SetCol(tileCol);
    SetLocalPosition(Vec2{static_cast<float>(tileCol), static_cast<float>(tileRow)} * MapConstants::TileSize);
    // Lava in the platform's record stands for a gap, so it skips ChangeTileType and gets its
    // flags by hand.
    if (type != TileType::Lava) return ChangeTileType(type, false);
    tileType = type;  // a gap: what lies below shows through, and nothing touches it
    IsPassable = false;
    IsHole = true;
}

bool TileMoving::IsCursorInTile(float x, float y) const {
    const Vec2 offset = Vec2{x, y} - GetObject().Position();
    return std::abs(offset.x) <= MapConstants::TileHalfSize &&
           std::abs(offset.y) <= MapConstants::TileHalfSize;
}

void TileMoving::UpdateSortingOrder(int lowestRow) {
    constexpr int RowOrder = 200;
    MatchSortingOrder();
    // The tile's row counts from the platform's lowest: with that over grid row 3, 600 comes off.
    SortingOrder -= RowOrder * lowestRow;
    if (InstalledTrap) InstalledTrap->UpdateSortingOrder();
    if (TrapInstallableBarricade) TrapInstallableBarricade->UpdateSortingOrder();
}
