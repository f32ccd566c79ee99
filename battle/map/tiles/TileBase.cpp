#include "battle/map/tiles/TileBase.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/traps/Trap.h"
#include "engine/base/Numbers.h"
#include "engine/physics/BoxCollider.h"

namespace {

constexpr int WalledIn = 15;  // what `Field::GetWallSimpleState` returns between four walls

float MiddleOf(int cell) {
    return (static_cast<float>(cell) + 0.5f) * MapConstants::TileSize;
}

}  // namespace

void TileBase::SetRow(int newRow) {
    row = newRow;
    SetLocalPosition({LocalPosition().x, MiddleOf(row)});
}

void TileBase::SetCol(int newCol) {
    col = newCol;
    SetLocalPosition({MiddleOf(col), LocalPosition().y});
}

void TileBase::SetCell(int newRow, int newCol) {
    row = newRow;
    col = newCol;
    GetObject().SetLocalPosition({MiddleOf(col), MiddleOf(row)});
}

void TileBase::SetLocalPosition(Vec2 position) {
    GetObject().SetLocalPosition(position);
    MatchSortingOrder();
}

MapPoint TileBase::GetMoveTileRealRowAndCol() const {
    const Vec2 position = GetObject().Position() / MapConstants::TileSize;
    return {::Floor(position.y), ::Floor(position.x)};
}

bool TileBase::IsDestroyable() const {
    return !isDestroyed && (tileType == TileType::DestroyableFloor || tileType == TileType::DestroyableWall);
}

bool TileBase::IsWall() const {
    return tileType == TileType::Wall || tileType == TileType::SpikedWall ||
           (tileType == TileType::DestroyableWall && !isDestroyed);
}

bool TileBase::IsFloor() const {
    return tileType == TileType::Floor || (tileType == TileType::DestroyableFloor && !isDestroyed);
}

bool TileBase::IsBarricade() const {
    return TrapInstallableBarricade ||
           (InstalledTrap && InstalledTrap->trapData.trapType == TrapType::Barricade);
}

bool TileBase::IsBlock() const {
    return IsWall() || IsBarricade();
}

bool TileBase::IsWallTrapInstallable() const {
    const bool canCarry = tileType == TileType::Wall ||
                          (tileType == TileType::DestroyableWall && !isDestroyed) || TrapInstallableBarricade;
    return canCarry && !InstalledTrap;
}

bool TileBase::IsFloorTrapInstallable() const {
    return tileType == TileType::Floor && IsPassable && !TrapInstallableBarricade && !InstalledTrap;
}

bool TileBase::IsTrapBuildAvailable() const {
    if (InstalledTrap) return false;
    if (IsWallTrapInstallable()) return field->GetWallSimpleState(this) != WalledIn;
    return IsFloorTrapInstallable();
}

bool TileBase::IsOnlyDemoTrapBuildAvailable() const {
    return IsWall() && field->GetWallSimpleState(this) == WalledIn &&
           std::ranges::any_of(MapConstants::OBLIQUE_4_RULER, [this](int direction) {
               const TileBase* next = ConnectedTiles[static_cast<std::size_t>(direction)];
               return next && next->IsFloor();
           });
}

void TileBase::ChangeTileType(TileType type, bool isRefresh) {
    tileType = type;
    switch (type) {
        case TileType::Floor:
        case TileType::Portal:
        case TileType::Rail:
            Become(ObjectLayer::Default, true, false);
            break;
        case TileType::Wall:
        case TileType::SpikedWall:
        case TileType::DestroyableWall:
        case TileType::Obstacle:
            Become(ObjectLayer::Wall, false, false);
            break;
        case TileType::Lava:
            Become(ObjectLayer::Water, false, true);
            break;
        case TileType::DestroyableFloor:
            Become(ObjectLayer::Default, true, false);
            SetCollider(true);
            collider->SetTrigger(true);  // it can be hit, and walked on
            break;
        case TileType::Door:
        case TileType::SacrificialPit:
        case TileType::LineFlowPoint:
        case TileType::ConnectPoint:
        case TileType::Count:
            break;
    }
    if (isRefresh) field->OnTerrainUpdate(this, false);
}

void TileBase::Become(ObjectLayer layer, bool isPassable, bool isHole) {
    GetObject().SetLayer(layer, false);
    IsPassable = isPassable;
    IsHole = isHole;
    SetCollider(!isPassable);
}

void TileBase::SetCollider(bool isThere) {
    if (!collider && isThere) {
        collider = &GetObject().Add<BoxCollider>();
        collider->SetSize({MapConstants::TileSize, MapConstants::TileSize});
    }
    if (collider) collider->SetEnabled(isThere);
}

void TileBase::MatchImage() {
    MatchSortingOrder();
    if (field) field->Redraw();
}

void TileBase::MatchSortingOrder() {
    constexpr std::size_t Down = 6;
    const TileBase* lowest = this;
    while (lowest->IsWall() && lowest->ConnectedTiles[Down] && lowest->ConnectedTiles[Down]->IsWall())
        lowest = lowest->ConnectedTiles[Down];
    SortingOrder = MapConstants::MapMaxSortingOrder - 200 * lowest->row;
    if (InstalledTrap) InstalledTrap->UpdateSortingOrder();
    if (TrapInstallableBarricade) TrapInstallableBarricade->UpdateSortingOrder();
}

void TileBase::SetSkillImage(SkillImage image) {
    if (skillImage == image) return;
    skillImage = image;
    field->Redraw();
}

void TileBase::AddPlatformFloors(int more) {
    platformFloors += more;
    MatchCover();
    field->OnTerrainUpdate(this, false);
}

void TileBase::MatchNearStart() {
    IsAroundStart = false;
    IsNearStart = IsStartingPoint;
    for (std::size_t direction = 0; direction < ConnectedTiles.size(); ++direction) {
        if (!ConnectedTiles[direction] || !ConnectedTiles[direction]->IsStartingPoint) continue;
        IsAroundStart = true;
        if (direction % 2 == 0) IsNearStart = true;
    }
}

bool TileBase::IsBorder() const {
    const auto isAtEdge = [](const TileBase& tile) {
        return std::ranges::count(tile.ConnectedTiles, nullptr) > 0;
    };
    return isAtEdge(*this) || std::ranges::any_of(ConnectedTiles, [&](const TileBase* next) {
               return next->tileType == TileType::Lava && isAtEdge(*next);
           });
}
