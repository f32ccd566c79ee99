#pragma once

#include <optional>
#include <vector>

#include "battle/modes/endless/MapCell.h"
#include "engine/base/Math.h"

class Field;
class MovingPlatform;
class Tile;
class Unit;

/// Lets the running battle's map grow: a piece goes in just above the portal, everything above is lifted, and
/// the portal moves below the piece's exit. The piece is grey until the player keeps it or takes it back.
class MapCellController {
public:
    /// Where a piece goes, in cells of the grown field.
    struct Placement {
        int startRow = 0;  // the top row of the portal; the piece lies above it
        int startCol = 0;  // column of the piece's left edge
        int endCol = 0;    // column of the piece's exit
        int addRow = 0;
        int addLeftCol = 0;
        int addRightCol = 0;
    };
    /// Decides where a piece goes: its entry comes below `endCol`, the column in which enemies have reached
    /// the portal so far.
    static Placement Place(const MapCell& piece, int fieldWidth, int endCol, int startRow);

    /// Adds a piece; no other one may be waiting.
    void AddMapCell(const MapCell& piece);
    void ConfirmChange();
    void UndoChange();

    /// Returns the piece that waits to be kept or taken back, or null.
    const MapCell* Waiting() const { return mapCell ? &*mapCell : nullptr; }
    /// Returns the box of the waiting piece, in world units.
    Rect WaitingBox() const;

private:
    Grid<Tile*> GrownTiles(Field& field);
    Tile* MatchMapCellTile(Field& field, int row, int col);
    Grid<Tile*> ShrunkTiles(Field& field) const;
    /// `sign`: 1 when the map grows, -1 when it shrinks back.
    void ResetField(Field& field, Grid<Tile*> tiles, int sign);
    void MovePortal(Field& field, const Grid<Tile*>& tiles) const;
    Vec2 ShiftAt(Vec2 position, int sign) const;
    void MoveUnit(Unit& unit, const Grid<Tile*>& tiles, int sign) const;
    std::vector<RailData> ShiftedRails() const;
    void AddContent(Field& field);

    std::optional<MapCell> mapCell;
    Placement place;
    int endCol = -1;  // column of the portal; -1 before the first piece
    int lastEndCol = -1;
    std::vector<Tile*> previewTiles;
    std::vector<MovingPlatform*> movingPlatforms;  // those of the waiting piece
};
