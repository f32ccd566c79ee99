#pragma once

#include "battle/map/format/MapDataStruct.h"

class Field;
class Tile;

/// Turns a battlefield back into the record of a map file.
namespace FormatMapData {

/// Starts and finishes are written as plain cells; whoever edits the map sets their codes. Decorations,
/// rails, routes and platforms are those that the field was built from.
MapDataStruct GetMapData(const Field& field);
/// Some tiles look alike in a file: all spikes turn right, and a door becomes floor.
char MatchTileType(const Tile& tile);
/// Of a weight other than 0.
char MatchWeightsTile(int weight);

}  // namespace FormatMapData
