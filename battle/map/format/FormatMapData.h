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

/// Cells and weights are those of the grid; whatever was not painted over stays as in the record that the
/// field was built from. Starts and finishes are written as plain cells; whoever edits the map sets their
/// codes.
MapDataStruct GetMapData(const Field& field);
/// A door is read back as floor.
char MatchTileType(const Tile& tile);
/// Of a weight other than 0.
char MatchWeightsTile(int weight);
/// 0 for a character that is no weight.
int WeightOf(char code);
/// The nearest cell to a place in the world, and the way from its middle in thousandths.
DecorationData DecorationAt(Vec2 world);

}  // namespace FormatMapData
