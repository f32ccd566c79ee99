#pragma once

#include <optional>
#include <vector>

#include "battle/modes/endless/MapCell.h"
#include "engine/base/Math.h"

class Field;
class MovingPlatform;
class Tile;
class Unit;

/// Lets the running battle's map grow: a piece goes in just above the portal, all above it is lifted, and the
/// portal moves below its exit. The piece lies there in grey until it is kept, or taken back.
class MapCellController {
public:
    /// Where a piece goes, in cells of the grown field.
    struct Placement {
        int startRow = 0;  // the top row of the portal; the piece lies above it
        int startCol = 0;  // of the piece's left edge
        int endCol = 0;    // of its exit
        int addRow = 0;
        int addLeftCol = 0;
        int addRightCol = 0;
    };
    /// Its entry comes below the way out of the field so far, `endCol`.
    static Placement Place(const MapCell& piece, int fieldWidth, int endCol, int startRow);

    /// There must be none waiting.
    void AddMapCell(const MapCell& piece);
    void ConfirmChange();
    void UndoChange();

    /// The piece that waits to be kept or taken back, if there is one.
    const MapCell* Waiting() const { return mapCell ? &*mapCell : nullptr; }
    /// Its lower left corner and its size, in world units.
    Rect WaitingBox() const;

private:
    Grid<Tile*> GrownTiles(Field& field);
    Tile* MatchMapCellTile(Field& field, int row, int col);
    Grid<Tile*> ShrunkTiles(Field& field) const;
    /// `sign`: 1 as it grows, -1 back.
    void ResetField(Field& field, Grid<Tile*> tiles, int sign);
    void MovePortal(Field& field, const Grid<Tile*>& tiles) const;
    Vec2 ShiftAt(Vec2 position, int sign) const;
    void MoveUnit(Unit& unit, const Grid<Tile*>& tiles, int sign) const;
    std::vector<RailData> ShiftedRails() const;
    void AddContent(Field& field);

    std::optional<MapCell> mapCell;
    Placement place;
    int endCol = -1;  // of the portal; -1 before the first piece
    int lastEndCol = -1;
    std::vector<Tile*> previewTiles;
    std::vector<MovingPlatform*> movingPlatforms;  // of the piece
};
