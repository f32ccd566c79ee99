/*
 * Reads, checks and writes the text of a map. ReadMap parses it and fills up weight layers that
 * are smaller than the field, but leaves the checks to CheckMap, which throws std::runtime_error
 * at the first problem. The order in CheckMap matters: the field must have rows before CheckRows
 * takes the first one, and CheckWeights measures the layers against that field.
 */
#include "battle/map/format/MapDataStruct.h"

#include <stdexcept>

#include "engine/base/Json.h"

namespace {

constexpr std::size_t MostColumns = 256;  // a cell's key has 8 bits for its column
constexpr std::size_t MostRows = 256;
constexpr int WeightLayers = 5;
constexpr std::string_view TileCharacters = "0123456789ABCDEFabcdef#@<>V^MW{}";

[[noreturn]] void Fail(const std::string& problem) {
    throw std::runtime_error(problem);
}

bool IsHexadecimal(const std::string& text) {
    // At most 7 digits pass, so the largest number, FFFFFFF or 268435455, fits the int that
    // std::stoi returns.
    return !text.empty() && text.size() < 8 &&
           text.find_first_not_of("0123456789ABCDEFabcdef") == std::string::npos;
}

void CheckRows(const std::vector<std::string>& rows) {
    // The first line sets the width; later ones may be longer, and what lies beyond it is not
    // checked.
    const std::size_t width = rows.front().size();
    if (width == 0) Fail("\"field\" has an empty first row");
    if (width > MostColumns) Fail("\"field\" has " + std::to_string(width) + " columns; 256 are the most");
    if (rows.size() > MostRows)
        Fail("\"field\" has " + std::to_string(rows.size()) + " rows; 256 are the most");
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const std::string place = "\"field\", line " + std::to_string(i + 1);
        if (rows[i].size() < width) Fail(place + ": shorter than the first line");
        const std::size_t unknown = rows[i].substr(0, width).find_first_not_of(TileCharacters);
        if (unknown != std::string::npos) {
            Fail(place + ", column " + std::to_string(unknown + 1) + ": '" + rows[i][unknown] +
                 "' is no tile");
        }
    }
}

void CheckRoutes(const std::vector<std::vector<std::string>>& routes) {
    for (std::size_t i = 0; i < routes.size(); ++i) {
        const std::string place = "\"route\", entry " + std::to_string(i + 1);
        if (routes[i].empty()) Fail(place + " is empty");
        for (const std::string& point : routes[i]) {
            if (!IsHexadecimal(point)) Fail(place + ": '" + point + "' is no hexadecimal number");
        }
        // Of three parts the middle one is the layer, in hexadecimal: "4" passes, "5" fails. The
        // digits were checked above, so std::stoi cannot throw.
        if (routes[i].size() == 3 && std::stoi(routes[i][1], nullptr, 16) >= WeightLayers)
            Fail(place + ": there is no weight layer " + routes[i][1]);
    }
}

void CheckWeights(const MapDataStruct& map) {
    for (const auto& [layer, rows] : *map.Weights) {
        const std::string place = "\"weights\", layer " + std::to_string(layer);
        if (layer < 0 || layer >= WeightLayers) Fail(place + ": layers go from 0 to 4");
        // ReadMap adds the lines that a layer lacks, so a layer that it read can differ here only
        // by having too many.
        if (rows.size() != map.Field->size()) Fail(place + ": more lines than \"field\"");
        for (const std::string& row : rows) {
            if (row.size() < map.Field->front().size()) Fail(place + ": a line is too short");
        }
    }
}

/// Fills up a layer that is smaller than the field, in whose lower left corner it lies. Its first line says
/// how wide it is.
void FillUpLayer(std::vector<std::string>& layer, const std::vector<std::string>& field) {
    const std::size_t width = field.front().size(), written = layer.empty() ? 0 : layer.front().size();
    for (std::string& row : layer) {
        // A layer 6 wide in a field 10 wide gets four '0' at the right of its lines. Lines shorter
        // than the first stay short, so that CheckWeights can report them.
        if (written < width && row.size() >= written)
            row = row.substr(0, written).append(width - written, '0');
    }
    // New lines go on top, as the last line is the bottom row: a layer of 3 lines in a field of 8
    // gets 5 above them.
    if (layer.size() < field.size())
        layer.insert(layer.begin(), field.size() - layer.size(), std::string(width, '0'));
}

}  // namespace

MapDataStruct ReadMap(const std::string& text) {
    MapDataStruct map = FromJson<MapDataStruct>(text);
    // FillUpLayer takes the field's first row, so an absent or empty field must not get there;
    // CheckMap reports such a field.
    if (map.Weights && map.Field && !map.Field->empty()) {
        for (auto& [number, layer] : *map.Weights)
            FillUpLayer(layer, *map.Field);
    }
    return map;
}

void CheckMap(const MapDataStruct& map) {
    if (!map.Field || map.Field->empty()) Fail("there are no rows in \"field\"");
    if (!map.Routes) Fail("there is no \"route\"");
    CheckRows(*map.Field);
    CheckRoutes(*map.Routes);
    if (map.Weights) CheckWeights(map);
}

std::string WriteMap(const MapDataStruct& map) {
    return ToJsonText(map);
}
