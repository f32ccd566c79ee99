#pragma once

#include "battle/modes/endless/MapCell.h"
#include "battle/modes/endless/pages/TilePreview.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The card of a map piece: its name, its size, and the piece as it will lie in the chapter's water.
class MapCellUI final : public BaseWindow {
public:
    void Init(const MapCell& piece);
    /// Returns how much water surrounds a piece so that both fill the tall card: rows above and below,
    /// columns at each side.
    static MapPoint MarginOf(int height, int width);

private:
    const Grid<Tile*>& InitMap(const MapCell& piece);
    void InitMarks(const MapDataStruct& data, const Grid<Tile*>& tiles);
    void InitMovingPlatforms(const MapDataStruct& data);
    void InitPrebuiltTraps(const MapDataStruct& data);
    Vec2 MiddleOf(int row, int col) const { return TilePreview::MiddleOf(row + margin[0], col + margin[1]); }

    MapPoint margin = {};
    std::vector<Ref<Object>> figures;  // of the traps

    Ref<Text> mapTitle;
    Ref<Text> mapSize;
    Ref<Image> border;
    Ref<TilePreview> map;
    Ref<Object> marks;  // ends of rails, and decorations that are more than pictures
    Ref<Object> movingPlatforms;

    FIELDS(MapCellUI, mapTitle, mapSize, border, map, marks, movingPlatforms);
};
REGISTER_COMPONENT(MapCellUI);
