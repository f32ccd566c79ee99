#include "battle/modes/endless/MapCellController.h"

#include <algorithm>
#include <cassert>

#include "battle/map/MapFollower.h"
#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/moving/MovingPlatform.h"
#include "battle/traps/Trap.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectManager.h"
#include "engine/scene/Scene.h"

namespace {

constexpr int PortalRows = 3;

int InsertionRow(const Field& field) {
    int row = 1;
    for (const Tile* tile : field.Tiles()) {
        if (tile->IsFinishPoint) row = tile->Row() + 1;
    }
    return row;
}

void PutTile(Grid<Tile*>& tiles, Tile& tile, int row, int col) {
    tile.SetCell(row, col);
    tiles(row, col) = &tile;
}

void MoveFollowers(const Scene& scene, const MapFollower::ShiftAt& shiftAt) {
    for (std::size_t i = 0; i < scene.RootCount(); ++i) {
        for (MapFollower* follower : scene.Root(i).FindAllInChildren<MapFollower>())
            follower->FollowMap(shiftAt);
    }
}

}  // namespace

MapCellController::Placement MapCellController::Place(const MapCell& piece, int fieldWidth, int endCol,
                                                      int startRow) {
    Placement place;
    place.startRow = startRow;
    place.addRow = piece.Height();
    const int entry = piece.StartCol();
    place.addLeftCol = std::max(entry - endCol + 1, 0);
    place.startCol = endCol + place.addLeftCol - entry;
    place.endCol = place.startCol + piece.EndCol();
    const int overhang = place.startCol + piece.Width() - (place.addLeftCol + fieldWidth);
    const bool isRoomy = entry > endCol && overhang <= 0;
    place.addRightCol = isRoomy ? 0 : std::max(overhang, 0) + 1;
    // The portal is three columns wide.
    place.addRightCol = std::max(place.addRightCol, place.endCol + 2 - place.addLeftCol - fieldWidth);
    return place;
}

Rect MapCellController::WaitingBox() const {
    const auto length = [](int cells) { return static_cast<float>(cells) * MapConstants::TileSize; };
    return {length(place.startCol), length(place.startRow + 1), length(mapCell->Width()),
            length(mapCell->Height())};
}

// ---- Adding a piece

void MapCellController::AddMapCell(const MapCell& piece) {
    assert(!mapCell);
    MapController& battle = MapController::Instance();
    Field& field = battle.GetField();
    mapCell = piece;
    lastEndCol = endCol < 0 ? field.Width() / 2 : endCol;
    place = Place(piece, field.Width(), lastEndCol, InsertionRow(field));
    endCol = place.endCol;
    ResetField(field, GrownTiles(field), 1);
    AddContent(field);
    battle.cameraMove->ViewMapCell(WaitingBox());
}

Grid<Tile*> MapCellController::GrownTiles(Field& field) {
    Grid<Tile*> tiles(field.Height() + place.addRow, field.Width() + place.addLeftCol + place.addRightCol,
                      nullptr);
    for (Tile* tile : field.Tiles()) {
        const int lift = tile->Row() > place.startRow ? place.addRow : 0;
        PutTile(tiles, *tile, tile->Row() + lift, tile->Col() + place.addLeftCol);
    }
    previewTiles.clear();
    for (int row = 0; row < tiles.Height(); ++row) {
        for (int col = 0; col < tiles.Width(); ++col) {
            if (!tiles(row, col)) tiles(row, col) = MatchMapCellTile(field, row, col);
        }
    }
    return tiles;
}

Tile* MapCellController::MatchMapCellTile(Field& field, int row, int col) {
    const int pieceRow = row - place.startRow - 1, pieceCol = col - place.startCol;
    if (!mapCell->Tiles().Has(pieceRow, pieceCol))
        return field.SetTile(row, col, TileType::Lava, false, false);
    Tile* tile = field.SetTile(row, col, mapCell->Tiles()(pieceRow, pieceCol), false, false);
    tile->Direction = Field::SpikesOf(mapCell->CharacterAt(pieceRow, pieceCol));
    tile->isGray = true;
    previewTiles.push_back(tile);
    return tile;
}

std::vector<RailData> MapCellController::ShiftedRails() const {
    std::vector<RailData> rails = mapCell->MapData().Rails.value_or(std::vector<RailData>{});
    for (RailData& rail : rails) {
        rail.StartRow += place.startRow + 1;
        rail.EndRow += place.startRow + 1;
        rail.StartCol += place.startCol;
        rail.EndCol += place.startCol;
    }
    return rails;
}

void MapCellController::AddContent(Field& field) {
    const MapDataStruct& piece = mapCell->MapData();
    const auto shift = [this](auto& record) {
        record.Row += place.startRow + 1;
        record.Col += place.startCol;
    };
    field.InitRails(ShiftedRails(), true);
    std::vector<MovingPlatformData> platforms =
        piece.MovingPlatformDatas.value_or(std::vector<MovingPlatformData>{});
    std::ranges::for_each(platforms, shift);
    const auto platformsBefore = static_cast<int>(field.MovingPlatforms().size());
    movingPlatforms = field.InitMovingPlatforms(platforms);
    std::vector<DecorationData> decorations = piece.Decorations.value_or(std::vector<DecorationData>{});
    std::ranges::for_each(decorations, shift);
    field.InitDecorations(decorations);
    std::vector<PrebuiltTrapData> traps = piece.PrebuiltTrapDatas.value_or(std::vector<PrebuiltTrapData>{});
    for (PrebuiltTrapData& trap : traps) {
        if (trap.FieldIndex == 0) {
            shift(trap);
        } else {
            trap.FieldIndex += platformsBefore;
        }
    }
    field.InitPrebuiltTraps(traps);
}

void MapCellController::ConfirmChange() {
    Field& field = MapController::Instance().GetField();
    for (Tile* tile : previewTiles)
        tile->isGray = false;
    field.Redraw();
    for (const RailData& rail : ShiftedRails()) {
        if (rail.Type == RailType::Cart) field.InitCartRails(rail);
    }
    mapCell.reset();
    MapController::Instance().cameraMove->ViewTheWay();
}

// ---- Taking it back

void MapCellController::UndoChange() {
    Field& field = MapController::Instance().GetField();
    for (MovingPlatform* platform : movingPlatforms)
        field.RemoveMovingPlatform(*platform);
    endCol = lastEndCol;
    ResetField(field, ShrunkTiles(field), -1);
    mapCell.reset();
}

Grid<Tile*> MapCellController::ShrunkTiles(Field& field) const {
    Grid<Tile*> tiles(field.Height() - place.addRow, field.Width() - place.addLeftCol - place.addRightCol,
                      nullptr);
    for (Tile* tile : Grid<Tile*>(field.Tiles())) {
        const int above = tile->Row() - place.startRow, col = tile->Col() - place.addLeftCol;
        const int row = tile->Row() - (above > 0 ? place.addRow : 0);
        if ((above > 0 && above <= place.addRow) || !tiles.Has(row, col)) {
            field.RemoveTile(tile);
        } else {
            PutTile(tiles, *tile, row, col);
        }
    }
    return tiles;
}

// ---- Moving everything with the map

void MapCellController::ResetField(Field& field, Grid<Tile*> tiles, int sign) {
    MapController& battle = MapController::Instance();
    const MapFollower::ShiftAt shiftAt = [this, sign](Vec2 position) { return ShiftAt(position, sign); };
    MovePortal(field, tiles);
    for (Unit* unit : battle.battle.crowd.Units())
        MoveUnit(*unit, tiles, sign);
    battle.battle.obstacles.FollowMap(shiftAt);
    MoveFollowers(battle.GetObject().GetScene(), shiftAt);
    EffectManager::Instance().MoveLent(shiftAt);
    ProjectileManager::Instance().MoveLent(shiftAt);
    for (MovingPlatform* platform : field.MovingPlatforms())
        platform->MovePosition(sign * place.addRow, sign * place.addLeftCol);
    field.SetTiles(std::move(tiles));
    for (TileBase* tile : field.TrapTiles()) {
        Trap* trap = tile->InstalledTrap.Get();
        if (trap && trap->generatePointIndex >= 0)
            trap->ChangeGeneratePointWithoutDoCall(
                tile->ConnectedTiles[static_cast<std::size_t>(trap->generatePointIndex)]);
    }
    battle.cameraMove->MatchField();
}

void MapCellController::MovePortal(Field& field, const Grid<Tile*>& tiles) const {
    for (int row = std::max(place.startRow - PortalRows + 1, 0); row <= place.startRow; ++row) {
        for (int col = 0; col < tiles.Width(); ++col)
            tiles(row, col)->ChangeTileType(std::abs(col - endCol) <= 1 ? TileType::Portal : TileType::Lava,
                                            false);
    }
    field.MoveFinish(*tiles(place.startRow - 1, endCol));
}

Vec2 MapCellController::ShiftAt(Vec2 position, int sign) const {
    const int rows = MapConstants::CellOf(position.y) > place.startRow ? place.addRow : 0;
    return Vec2{static_cast<float>(sign * place.addLeftCol), static_cast<float>(sign * rows)} *
           MapConstants::TileSize;
}

/// Moves a unit with its tile. One that was about to enter the portal moves aside with it, so as not to stand
/// in lava.
void MapCellController::MoveUnit(Unit& unit, const Grid<Tile*>& tiles, int sign) const {
    Object& object = unit.GetObject();
    Vec2 position = object.Position() + ShiftAt(object.Position(), sign);
    const int row = MapConstants::CellOf(position.y), col = MapConstants::CellOf(position.x);
    if (row <= place.startRow && (!tiles.Has(row, col) || tiles(row, col)->IsLava()))
        position.x = Field::GetTilePosition(row, endCol).x;
    object.SetPosition(position);
}
