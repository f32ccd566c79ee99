#include "battle/modes/endless/MapCell.h"

#include <algorithm>
#include <stdexcept>
#include <string_view>

#include "battle/map/field/Field.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "engine/base/Log.h"

MapCell MapCell::Load(const MapCellSheet& row) {
    try {
        return {ReadMap(DataManager::Instance().GetMapCellData(row.CardFile)), &row};
    } catch (const std::exception& problem) {
        throw std::runtime_error("MapCell/" + row.CardFile + ".txt: " + problem.what());
    }
}

MapCell::MapCell(MapDataStruct map, const MapCellSheet* row) : mapCellSheet(row), mapData(std::move(map)) {
    constexpr std::size_t MostCells = 20;  // on each side; eleven such pieces still fit on a field
    if (!mapData.Field || mapData.Field->empty() || mapData.Field->front().empty())
        throw std::runtime_error("there are no rows in \"field\"");
    if (mapData.Field->size() > MostCells || mapData.Field->front().size() > MostCells)
        throw std::runtime_error("\"field\" has more than " + std::to_string(MostCells) + " cells a side");
    tiles = Grid<TileType>(static_cast<int>(mapData.Field->size()),
                           static_cast<int>(mapData.Field->front().size()));
    for (int line = 0; line < Height(); ++line) {
        for (int col = 0; col < Width(); ++col)
            tiles(line, col) = ParseTile(CharacterAt(line, col));
    }
    for (const auto& [line, col] : mapData.ConnectPoint.value_or(std::vector<MapPoint>{})) {
        if (col < 0 || col >= Width()) throw std::runtime_error("\"connectPoint\" has a point off the piece");
        if (line == 0) endCol = col;
        if (line == Height() - 1) startCol = col;
    }
}

/// Returns the character of a cell. Cells that a short line lacks are floor.
char MapCell::CharacterAt(int row, int col) const {
    const std::string& text = (*mapData.Field)[static_cast<std::size_t>(Height() - 1 - row)];
    return static_cast<std::size_t>(col) < text.size() ? text[static_cast<std::size_t>(col)] : '0';
}

TileType MapCell::ParseTile(char character) {
    constexpr std::string_view AsOnAMap = "0123456789ABCDEFabcdef#@MW{}<>V^";
    if (AsOnAMap.find(character) != std::string_view::npos) return Field::MatchTileTypeByString(character);
    if (character != '-' && character != '+')
        LogWarning(std::string("'") + character + "' is no tile of a map piece");
    return TileType::Floor;
}
