/*
 * Builds the record of a map from the live field by copying the source record and rewriting the
 * characters that no longer fit. TilesOf goes first, because LayerOf shows unweighted cells by the
 * tile characters that it produced. LayerOf takes the old layers from the field's own record, not
 * from the copy that is being filled.
 */
#include "battle/map/format/FormatMapData.h"

#include <algorithm>
#include <array>

#include "battle/map/field/Field.h"
#include "engine/base/Numbers.h"

namespace {

// Indexed by TileType. An entry left out at the end would be filled with '\0', so a new type needs
// its code added here.
constexpr std::array<char, static_cast<std::size_t>(TileType::Count)> TileCodes = {
    '0', '1', '2', '3', '>', '5', '6', '}', '0', '#', '@', '0', '0'};
constexpr std::string_view SpikeCodes = "W{M}";  // by `Direction`

using WeightCode = std::pair<char, int>;
constexpr WeightCode WeightCodes[] = {
    {'!', MapConstants::MarkedWeight}, {'@', 1000}, {'#', 2000}, {'$', 3000}, {'%', 4000}};

using Rows = std::vector<std::string>;

// Rows count from the bottom, lines from the top: of 10 lines, row 0 is the last, at index 9, and
// row 9 is at index 0.
template <class Texts>
auto& CodeOf(Texts& rows, const Tile& tile) {
    return rows[rows.size() - 1 - static_cast<std::size_t>(tile.Row())][static_cast<std::size_t>(tile.Col())];
}

bool IsPaintedOver(const Tile& tile, const Rows& source) {
    return Field::MatchTileTypeByString(CodeOf(source, tile)) != tile.tileType;
}

Rows TilesOf(const Field& field) {
    const Rows& source = *field.MapData().Field;
    Rows rows = source;
    for (const Tile* tile : field.Tiles()) {
        if (IsPaintedOver(*tile, source) || tile->IsStartingPoint || tile->IsFinishPoint)
            CodeOf(rows, *tile) = FormatMapData::MatchTileType(*tile);
    }
    return rows;
}

/// Returns a layer of weights, or nullopt when nothing is marked on it. Unmarked cells show the character of
/// their tile, so tiles that can be destroyed are read as weights.
std::optional<Rows> LayerOf(const Field& field, const Rows& tiles, int layer) {
    const MapDataStruct& source = field.MapData();
    const Rows* before = source.Weights ? source.Weights->Find(layer) : nullptr;
    Rows rows = before ? *before : tiles;
    bool isMarked = false;
    for (const Tile* tile : field.Tiles()) {
        char& code = CodeOf(rows, *tile);
        const int weight = tile->BonusWeight[static_cast<std::size_t>(layer)];
        isMarked |= weight != 0;
        // A changed weight gets its own character, a removed one the character of the cell's tile.
        if (weight != FormatMapData::WeightOf(code)) {
            code = weight != 0 ? FormatMapData::MatchWeightsTile(weight) : CodeOf(tiles, *tile);
        } else if (IsPaintedOver(*tile, *source.Field) && code == CodeOf(*source.Field, *tile)) {
            // The weight is the same, but the cell showed a tile that has since been replaced, so
            // it takes the new tile's character.
            code = CodeOf(tiles, *tile);
        }
    }
    return isMarked ? std::optional(std::move(rows)) : std::nullopt;
}

std::pair<int, float> CellAndOffsetOf(float coordinate) {
    // The nearest middle wins: TileHalfSize gives cell 0 and offset 0, and a place 0.1 below it
    // gives cell 0 and -0.1. Nothing is clamped, so places outside the grid give cells outside it
    // too.
    const float fromFirst = coordinate - MapConstants::TileHalfSize;
    const int cell = RoundHalfEven(fromFirst / MapConstants::TileSize);
    const int thousandths = RoundHalfEven(fromFirst * 1000.0f) -
                            RoundHalfEven(MapConstants::TileSize * (static_cast<float>(cell) * 1000.0f));
    return {cell, static_cast<float>(thousandths) / 1000.0f};
}

}  // namespace

char FormatMapData::MatchTileType(const Tile& tile) {
    if (tile.tileType == TileType::SpikedWall) return SpikeCodes[static_cast<std::size_t>(tile.Direction)];
    const auto type = static_cast<std::size_t>(tile.tileType);
    return type < TileCodes.size() ? TileCodes[type] : '0';
}

char FormatMapData::MatchWeightsTile(int weight) {
    const auto* found = std::ranges::find(WeightCodes, weight, &WeightCode::second);
    // A weight outside the table becomes '!' and is read back as MarkedWeight; 3000 has its own
    // entry and gives '$'.
    return found == std::end(WeightCodes) ? '!' : found->first;
}

int FormatMapData::WeightOf(char code) {
    const auto* found = std::ranges::find(WeightCodes, code, &WeightCode::first);
    return found == std::end(WeightCodes) ? 0 : found->second;
}

DecorationData FormatMapData::DecorationAt(Vec2 world) {
    DecorationData decoration;
    std::tie(decoration.Col, decoration.OffsetX) = CellAndOffsetOf(world.x);
    std::tie(decoration.Row, decoration.OffsetY) = CellAndOffsetOf(world.y);
    return decoration;
}

MapDataStruct FormatMapData::GetMapData(const Field& field) {
    MapDataStruct map = field.MapData();
    map.Field = TilesOf(field);
    // Starts from an empty set, so layers on which nothing is marked any more drop out of the
    // record.
    map.Weights.emplace();
    for (int layer = 0; layer < static_cast<int>(std::tuple_size_v<decltype(Tile::BonusWeight)>); ++layer) {
        if (std::optional<Rows> rows = LayerOf(field, *map.Field, layer))
            (*map.Weights)[layer] = std::move(*rows);
    }
    return map;
}
