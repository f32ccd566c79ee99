#pragma once

#include "battle/map/format/MapDataStruct.h"
#include "engine/base/Math.h"

class Field;
class Tile;

/// Turns a battlefield back into the record of a map file.
namespace FormatMapData {

/// The codes that editors give to new starts and finishes.
constexpr std::string_view startCodeList = "ABC";
constexpr std::string_view endCodeList = "987";

/// Returns the record that the field was built from, with the cells and weights that have changed since.
/// Starts and finishes are written as plain cells; the editor sets their codes.
MapDataStruct GetMapData(const Field& field);
/// Returns the tile's character in a map file. Doors have none, and are read back as floor.
char MatchTileType(const Tile& tile);
/// Returns the character of a weight other than 0.
char MatchWeightsTile(int weight);
/// Returns the weight that a character stands for; 0 when it is no weight.
int WeightOf(char code);
/// Returns a decoration at a place in the world: its nearest cell, and the offset from the cell's middle,
/// rounded to thousandths.
DecorationData DecorationAt(Vec2 world);

}  // namespace FormatMapData
