#pragma once

#include <string>

#include "battle/map/field/Grid.h"
#include "battle/map/format/MapDataStruct.h"
#include "battle/map/tiles/TileType.h"

struct MapCellSheet;

/// A piece by which the map of the endless challenge grows, read from its file. Enemies come in at its top
/// row and leave at its bottom row, which is row 0.
class MapCell {
public:
    /// Throws std::runtime_error, with the file's name, when there is no piece in it.
    static MapCell Load(const MapCellSheet& row);
    MapCell(MapDataStruct map, const MapCellSheet* row);

    const MapDataStruct& MapData() const { return mapData; }
    const Grid<TileType>& Tiles() const { return tiles; }
    int Width() const { return tiles.Width(); }
    int Height() const { return tiles.Height(); }
    int StartCol() const { return startCol; }
    int EndCol() const { return endCol; }
    char CharacterAt(int row, int col) const;

    const MapCellSheet* mapCellSheet;

private:
    static TileType ParseTile(char character);

    MapDataStruct mapData;
    Grid<TileType> tiles;
    int startCol = 0;
    int endCol = 0;
};
