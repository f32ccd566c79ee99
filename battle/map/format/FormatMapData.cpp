#include "battle/map/format/FormatMapData.h"

#include <array>

#include "battle/map/field/Field.h"

namespace {

constexpr std::array<char, static_cast<std::size_t>(TileType::Count)> TileCodes = {
    '0', '1', '2', '3', '>', '5', '6', '}', '0', '#', '@', '0', '0'};

using Rows = std::vector<std::string>;

Rows TilesOf(const Field& field) {
    Rows rows;
    for (int row = field.Height() - 1; row >= 0; --row) {
        std::string& text = rows.emplace_back();
        for (int col = 0; col < field.Width(); ++col)
            text += FormatMapData::MatchTileType(*field.GetTile(row, col));
    }
    return rows;
}

/// The layers that mark any cell, under their own numbers. Where nothing is marked, they show the tiles.
OrderedMap<int, Rows> WeightsOf(const Field& field, const Rows& tiles) {
    OrderedMap<int, Rows> layers;
    for (std::size_t layer = 0; layer < 5; ++layer) {
        Rows rows = tiles;
        bool isMarked = false;
        for (const Tile* tile : field.Tiles()) {
            const int weight = tile->BonusWeight[layer];
            if (weight == 0) continue;
            isMarked = true;
            rows[static_cast<std::size_t>(field.Height() - 1 - tile->Row())]
                [static_cast<std::size_t>(tile->Col())] = FormatMapData::MatchWeightsTile(weight);
        }
        if (isMarked) layers[static_cast<int>(layer)] = std::move(rows);
    }
    return layers;
}

}  // namespace

char FormatMapData::MatchTileType(const Tile& tile) {
    const auto type = static_cast<std::size_t>(tile.tileType);
    return type < TileCodes.size() ? TileCodes[type] : '0';
}

char FormatMapData::MatchWeightsTile(int weight) {
    switch (weight) {
        case 1000:
            return '@';
        case 2000:
            return '#';
        case 3000:
            return '$';
        case 4000:
            return '%';
        default:
            return '!';
    }
}

MapDataStruct FormatMapData::GetMapData(const Field& field) {
    const MapDataStruct& source = field.MapData();
    MapDataStruct map;
    map.Field = TilesOf(field);
    map.Decorations = source.Decorations.value_or(std::vector<DecorationData>{});
    map.PrebuiltTrapDatas.emplace();
    for (int row = field.Height() - 1; row >= 0; --row) {
        for (int col = 0; col < field.Width(); ++col) {
            if (const auto& trap = field.GetTile(row, col)->prebuiltTrapData)
                map.PrebuiltTrapDatas->push_back(*trap);
        }
    }
    map.Weights = WeightsOf(field, *map.Field);
    map.MovingPlatformDatas = source.MovingPlatformDatas;
    map.HeavyPlatformDatas = source.HeavyPlatformDatas;
    map.Rails = source.Rails;
    map.Routes = source.Routes;
    map.LineFlowPoint = source.LineFlowPoint;
    map.ConnectPoint = source.ConnectPoint;
    return map;
}
