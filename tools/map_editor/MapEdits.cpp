/*
 * Changes a map record in place: resizes it, turns it by a quarter, and writes gates, portals and
 * routes. Resizing goes through Grow, which rebuilds the cells and weight layers, then shifts what
 * stands on them and drops part of what fell outside. Rotate works in a fixed order, because some
 * steps need shapes from before the turn. Grids are texts from the top row down, while positions
 * count rows from the bottom; CodeAt converts between the two.
 */
#include "tools/map_editor/MapEdits.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <string_view>

#include "battle/map/format/FormatMapData.h"
#include "engine/base/FieldText.h"

namespace {

using Rows = std::vector<std::string>;

constexpr char LavaCode = '2';
constexpr std::string_view GateCodes = "ABCDEFabcdef";
// Only ResetSize holds to this; the functions that remove one row or column can go down to 1.
constexpr int LeastCells = 4;
constexpr int MostCells = 256;

int HeightOf(const Rows& rows) {
    return static_cast<int>(rows.size());
}

int WidthOf(const Rows& rows) {
    return rows.empty() ? 0 : static_cast<int>(rows.front().size());
}

bool IsWithin(const Rows& rows, int row, int col) {
    return row >= 0 && row < HeightOf(rows) && col >= 0 && col < WidthOf(rows);
}

// Row 0 is the last text: in a grid of 5 rows, row 1 is rows[3]. Callers make sure that the cell
// exists.
template <class Texts>
auto& CodeAt(Texts& rows, int row, int col) {
    return rows[static_cast<std::size_t>(HeightOf(rows) - 1 - row)][static_cast<std::size_t>(col)];
}

template <class Record, class Change>
void ForEach(MapList<Record>& list, Change change) {
    if (list) std::ranges::for_each(*list, change);
}

/// Changes the cells and each layer of weights.
template <class Change>
void ForEachLayer(MapDataStruct& map, Change change) {
    change(*map.Field);
    if (!map.Weights) return;
    for (auto& [layer, rows] : *map.Weights)
        change(rows);
}

/// Changes every position that refers to a cell of the map itself, not of a platform.
template <class Move>
void ForEachCell(MapDataStruct& map, Move move) {
    ForEach(map.Decorations, [&](DecorationData& decoration) { move(decoration.Row, decoration.Col); });
    ForEach(map.PrebuiltTrapDatas, [&](PrebuiltTrapData& trap) {
        // Other traps count row and column within their platform, so they move along with it.
        if (trap.FieldIndex == 0) move(trap.Row, trap.Col);
    });
    ForEach(map.Rails, [&](RailData& rail) {
        move(rail.StartRow, rail.StartCol);
        move(rail.EndRow, rail.EndCol);
    });
    for (MapList<MapPoint>* points : {&map.LineFlowPoint, &map.ConnectPoint})
        ForEach(*points, [&](MapPoint& point) { move(point[0], point[1]); });
}

// Only cells added at the bottom or on the left renumber the others: with one row added below, row
// 3 becomes row 4.
void MatchResetSize(MapDataStruct& map, int rows, int columns) {
    const auto shift = [=](int& row, int& col) {
        row += rows;
        col += columns;
    };
    ForEachCell(map, shift);
    ForEach(map.MovingPlatformDatas,
            [&](MovingPlatformData& platform) { shift(platform.Row, platform.Col); });
    ForEach(map.HeavyPlatformDatas, [&](HeavyPlatformData& platform) { shift(platform.Row, platform.Col); });
}

// Runs after the shift, so positions and grid already agree. Rails, both kinds of platform and
// traps on platforms aren't tested and stay in the record.
void DropWhatLostItsCell(MapDataStruct& map) {
    const auto isGone = [&map](int row, int col) { return !IsWithin(*map.Field, row, col); };
    if (map.Decorations)
        std::erase_if(*map.Decorations, [&](const DecorationData& it) { return isGone(it.Row, it.Col); });
    if (map.PrebuiltTrapDatas) {
        std::erase_if(*map.PrebuiltTrapDatas, [&](const PrebuiltTrapData& it) {
            return it.FieldIndex == 0 && isGone(it.Row, it.Col);
        });
    }
    for (MapList<MapPoint>* points : {&map.LineFlowPoint, &map.ConnectPoint}) {
        if (*points) std::erase_if(**points, [&](const MapPoint& it) { return isGone(it[0], it[1]); });
    }
}

/// How many cells to add on each side; negative numbers remove cells.
struct Margins {
    int top = 0;
    int bottom = 0;
    int left = 0;
    int right = 0;
};

// Builds each grid anew at its final size; cells without an old counterpart stay lava. With bottom
// = -1, new row 0 takes old row 1, and old row 0 is lost.
void Grow(MapDataStruct& map, const Margins& by) {
    if (!map.Field) map.Field.emplace();
    const int height = HeightOf(*map.Field) + by.top + by.bottom;
    const int width = WidthOf(*map.Field) + by.left + by.right;
    // Checked before the grids are rebuilt, so a refused size leaves existing cells and positions
    // as they were.
    if (std::min(height, width) < 1 || std::max(height, width) > MostCells)
        throw std::runtime_error("地图 行数和列数必须在 1 到 256 之间");
    ForEachLayer(map, [&](Rows& rows) {
        Rows grown(static_cast<std::size_t>(height), std::string(static_cast<std::size_t>(width), LavaCode));
        for (int row = 0; row < height; ++row) {
            for (int col = 0; col < width; ++col) {
                if (IsWithin(rows, row - by.bottom, col - by.left))
                    CodeAt(grown, row, col) = CodeAt(rows, row - by.bottom, col - by.left);
            }
        }
        rows = std::move(grown);
    });
    MatchResetSize(map, by.bottom, by.left);
    DropWhatLostItsCell(map);
}

// ---- A quarter turn

/// `width` is the width of the grid before the turn.
void TurnCell(int& row, int& col, int width) {
    // The exchange puts the old row into col and hands back the old col. In a grid 5 wide, (2, 4)
    // becomes (0, 2).
    row = width - 1 - std::exchange(col, row);
}

/// Turns a direction. Numbers outside of the circle mean "none" and stay.
int TurnedBy(int direction, int steps, int circle) {
    return direction >= 0 && direction < circle ? (direction + steps) % circle : direction;
}

void TurnSpikesAndDoors(Rows& rows) {
    // Codes at the same position belong together: '^' turns to '>', and '<' back to '^'. Each cell
    // is looked up once, so it can't turn twice.
    constexpr std::string_view From = "M}W{^>V<", To = "}W{M>V<^";
    for (std::string& row : rows) {
        for (char& code : row) {
            if (const std::size_t found = From.find(code); found != From.npos) code = To[found];
        }
    }
}

void TurnTraps(MapDataStruct& map) {
    ForEach(map.PrebuiltTrapDatas, [&map](PrebuiltTrapData& trap) {
        trap.Direction = static_cast<Direction>(TurnedBy(static_cast<int>(trap.Direction), 1, 4));
        trap.PosIndex = TurnedBy(trap.PosIndex, 6, 8);  // neighbours are numbered anticlockwise
        // FieldIndex 1 is the first moving platform. For 0, -1 becomes a huge size_t, which leaves
        // out traps that ForEachCell has already turned.
        const auto platform = static_cast<std::size_t>(trap.FieldIndex - 1);
        if (map.MovingPlatformDatas && platform < map.MovingPlatformDatas->size())
            TurnCell(trap.Row, trap.Col, WidthOf((*map.MovingPlatformDatas)[platform].Terrain));
    });
}

void TurnPlatforms(MapDataStruct& map, int width) {
    const auto turn = [width](auto& platform, int ownWidth) {
        // In a map 10 wide, a platform 2 wide at (2, 3) has its lower right cell at (2, 4), which
        // becomes (5, 2).
        platform.Col += ownWidth - 1;  // its lower right cell becomes the lower left one
        TurnCell(platform.Row, platform.Col, width);
        platform.Terrain = MapEdits::RotateList(platform.Terrain);
    };
    ForEach(map.MovingPlatformDatas, [&](MovingPlatformData& platform) {
        turn(platform, WidthOf(platform.Terrain));
        // A step of 2 to the right and 1 up becomes 1 to the right and 2 down, so the old
        // horizontal steps are negated.
        std::swap(platform.RouteH, platform.RouteV);
        for (int& step : platform.RouteV)
            step = -step;
    });
    // Each text of a heavy platform is a column, not a row.
    ForEach(map.HeavyPlatformDatas,
            [&](HeavyPlatformData& platform) { turn(platform, HeightOf(platform.Terrain)); });
}

/// Whether the decoration also covers the cells to the right and below.
bool CoversFourCells(const DecorationData& decoration) {
    constexpr std::array<std::string_view, 3> Types = {"Vault", "Tomb", "Random"};
    return std::ranges::find(Types, decoration.Type.value_or("")) != Types.end();
}

void TurnDecoration(DecorationData& decoration) {
    // The offset (0.5, 0.2) becomes (0.2, -0.5). Subtracting from 0.0f keeps a zero at 0, where a
    // minus sign would give -0.
    decoration.OffsetY = 0.0f - std::exchange(decoration.OffsetX, decoration.OffsetY);
    const bool rolls = decoration.Type.value_or("").ends_with("Boulder") ||
                       decoration.Name.value_or("").ends_with("Boulder");
    if (rolls) decoration.Rotation_Dir = TurnedBy(decoration.Rotation_Dir, 3, 4);  // numbered anticlockwise
}

// Throws for a name that isn't one of `codes` or a cell outside of the map. Cells written before
// the throw keep the new code.
void WritePoint(Rows& rows, const std::string& name, std::string_view codes,
                const std::vector<MapPoint>& cells) {
    if (name.size() != 1 || codes.find(name[0]) == codes.npos)
        throw std::runtime_error("Name 只能是 " + std::string(codes) + ": \"" + name + "\"");
    for (const auto [row, col] : cells) {
        if (!IsWithin(rows, row, col)) throw std::runtime_error(name + " 不在地图内");
        CodeAt(rows, row, col) = name[0];
    }
}

}  // namespace

void MapEdits::AddTopRow(MapDataStruct& map) {
    Grow(map, {.top = 1});
}

void MapEdits::DelTopRow(MapDataStruct& map) {
    Grow(map, {.top = -1});
}

void MapEdits::AddDownRow(MapDataStruct& map) {
    Grow(map, {.bottom = 1});
}

void MapEdits::DelDownRow(MapDataStruct& map) {
    Grow(map, {.bottom = -1});
}

void MapEdits::AddLeftCol(MapDataStruct& map) {
    Grow(map, {.left = 1});
}

void MapEdits::DelLeftCol(MapDataStruct& map) {
    Grow(map, {.left = -1});
}

void MapEdits::AddRightCol(MapDataStruct& map) {
    Grow(map, {.right = 1});
}

void MapEdits::DelRightCol(MapDataStruct& map) {
    Grow(map, {.right = -1});
}

// Changes at the top and right leave the remaining positions their numbers. Asking for 3 rows in a
// map of 10 gives top = 4 - 10 = -6.
void MapEdits::ResetSize(MapDataStruct& map, int rows, int columns) {
    const Rows old = map.Field.value_or(Rows{});
    Grow(map, {.top = std::max(rows, LeastCells) - HeightOf(old),
               .right = std::max(columns, LeastCells) - WidthOf(old)});
}

// Reads each column from the bottom up as a new row: {"ab", "cd"} becomes {"ca", "db"}. Where a
// row is shorter than the first one, lava fills the gap.
std::vector<std::string> MapEdits::RotateList(const std::vector<std::string>& rows) {
    Rows turned(static_cast<std::size_t>(WidthOf(rows)));
    for (std::size_t col = 0; col < turned.size(); ++col) {
        for (auto row = rows.rbegin(); row != rows.rend(); ++row)
            turned[col] += col < row->size() ? (*row)[col] : LavaCode;
    }
    return turned;
}

void MapEdits::Rotate(MapDataStruct& map) {
    if (!map.Field) return;
    const int width = WidthOf(*map.Field);
    ForEachLayer(map, [](Rows& rows) { rows = RotateList(rows); });
    TurnSpikesAndDoors(*map.Field);
    // Has to precede the turn of the cells. In a map 10 wide, a vault at (5, 2) has its lower left
    // cell at (4, 2), which becomes (7, 4).
    ForEach(map.Decorations, [](DecorationData& decoration) {
        if (CoversFourCells(decoration)) --decoration.Row;  // its lower left cell becomes the upper left one
    });
    ForEachCell(map, [width](int& row, int& col) { TurnCell(row, col, width); });
    TurnTraps(map);  // needs the old shape of their platforms
    TurnPlatforms(map, width);
    ForEach(map.Decorations, TurnDecoration);
    ForEach(map.Rails, [](RailData& rail) {  // their ends are numbered anticlockwise
        rail.StartDirection = TurnedBy(rail.StartDirection, 3, 4);
        rail.EndDirection = TurnedBy(rail.EndDirection, 3, 4);
    });
}

void MapEdits::WritePoints(MapDataStruct& map, const std::vector<SpawnConfig>& starts,
                           const std::vector<EndPointConfig>& ends) {
    if (!map.Field) return;
    for (const SpawnConfig& start : starts) {
        std::vector<MapPoint> cells = start.furtherPoints;
        cells.push_back(start.Point1);
        // A third point counts only along with a second one; Point1 is written even when it is 0,
        // 0.
        if (start.Point2 != MapPoint{}) cells.push_back(start.Point2);
        if (start.Point2 != MapPoint{} && start.Point3 != MapPoint{}) cells.push_back(start.Point3);
        WritePoint(*map.Field, start.Name, GateCodes, cells);
    }
    for (const EndPointConfig& end : ends) {
        std::vector<MapPoint> cells = end.furtherPoints;
        cells.push_back(end.Point);
        WritePoint(*map.Field, end.Name, FormatMapData::endCodeList, cells);
    }
}

void MapEdits::KeepPoints(MapDataStruct& map, const MapDataStruct& before) {
    if (!map.Field || !before.Field) return;
    for (std::size_t row = 0; row < map.Field->size(); ++row) {
        for (std::size_t col = 0; col < (*map.Field)[row].size(); ++col) {
            // Needs grids of equal size, since the same indices are used for both.
            const char code = (*before.Field)[row][col];
            const bool isPoint =
                GateCodes.find(code) != GateCodes.npos ||
                std::string_view(FormatMapData::endCodeList).find(code) != std::string_view::npos;
            if (isPoint) (*map.Field)[row][col] = code;
        }
    }
}

void MapEdits::CloseLeftGates(MapDataStruct& map, const MapDataStruct& before) {
    constexpr char FloorCode = '0', WallCode = '1';
    if (!map.Field || !before.Field) return;
    const int height = HeightOf(*map.Field), width = WidthOf(*map.Field);
    for (int row = 0; row < height; ++row) {
        for (int col = 0; col < width; ++col) {
            const bool isOnRim = row == 0 || col == 0 || row == height - 1 || col == width - 1;
            const bool wasGate = GateCodes.find(CodeAt(*before.Field, row, col)) != GateCodes.npos;
            char& code = CodeAt(*map.Field, row, col);
            // Only floor is replaced, so a cell that got another code keeps it, and removed gates
            // further inside stay floor.
            if (isOnRim && wasGate && code == FloorCode) code = WallCode;
        }
    }
}

void MapEdits::WriteRoutes(MapDataStruct& map, const std::vector<WeightConfig>& routes) {
    map.Routes.emplace();
    for (const WeightConfig& route : routes) {
        int layer = 0;
        if (!FieldText<int>::Read(route.Path, layer, {}))
            throw std::runtime_error("图层 需要整数: \"" + route.Path + "\"");
        // Stores the start; start and end; or start, layer and end. The stored layer counts from
        // 0, so layer 3 on the buttons becomes "2".
        std::vector<std::string>& points = map.Routes->emplace_back(1, route.Start);
        if (layer >= 1) points.push_back(std::to_string(layer - 1));
        // With a layer, the end is stored even when empty, so the layer stays the second of three
        // texts, as RoutesOf expects.
        if (!route.End.empty() || layer >= 1) points.push_back(route.End);  // a loop has only a start
    }
}

std::vector<WeightConfig> MapEdits::RoutesOf(const MapDataStruct& map) {
    std::vector<WeightConfig> routes;
    if (!map.Routes) return routes;
    for (const std::vector<std::string>& points : *map.Routes) {
        // Needs at least one text in each route. A route with neither two nor three texts shows
        // only its start, with Path "0".
        WeightConfig& route = routes.emplace_back(WeightConfig{.Start = points.front(), .Path = "0"});
        if (points.size() == 2 || points.size() == 3) route.End = points.back();
        if (points.size() == 3) route.Path = std::to_string(std::stoi(points[1], nullptr, 16) + 1);
    }
    return routes;
}
