#pragma once

#include "battle/map/format/MapDataStruct.h"

/// A place where enemies come from: up to three cells with the same code. The numbers are row and column.
struct SpawnConfig {
    std::string Name;
    MapPoint Point1{};
    MapPoint Point2{};  // 0, 0: none
    MapPoint Point3{};
    std::vector<MapPoint> furtherPoints{};  // cells beyond the third, which the list can't show
};

struct EndPointConfig {
    std::string Name;
    MapPoint Point{};
    std::vector<MapPoint> furtherPoints{};
};

/// A route from a gate to a portal.
struct WeightConfig {
    std::string Start;
    std::string End{};
    std::string Path{};  // number of the weight layer as on the buttons, from 1; "0": none
};

/// Changes to a map's record. Everything on the map moves along with its cells. The functions throw
/// std::runtime_error when a change isn't possible.
namespace MapEdits {

void AddTopRow(MapDataStruct& map);
void DelTopRow(MapDataStruct& map);
void AddDownRow(MapDataStruct& map);
void DelDownRow(MapDataStruct& map);
void AddLeftCol(MapDataStruct& map);
void DelLeftCol(MapDataStruct& map);
void AddRightCol(MapDataStruct& map);
void DelRightCol(MapDataStruct& map);
/// Adds or removes rows at the top and columns on the right. A map has at least 4 by 4 cells.
void ResetSize(MapDataStruct& map, int rows, int columns);
/// Turns the map clockwise by a quarter.
void Rotate(MapDataStruct& map);
std::vector<std::string> RotateList(const std::vector<std::string>& rows);

/// Writes the codes of gates and portals into the cells.
void WritePoints(MapDataStruct& map, const std::vector<SpawnConfig>& starts,
                 const std::vector<EndPointConfig>& ends);
/// Copies the codes of gates and portals from `before`, which has the same size.
void KeepPoints(MapDataStruct& map, const MapDataStruct& before);
/// Makes a wall of each cell in the map's outer wall that `before` was a gate and is none any more.
void CloseLeftGates(MapDataStruct& map, const MapDataStruct& before);
void WriteRoutes(MapDataStruct& map, const std::vector<WeightConfig>& routes);
std::vector<WeightConfig> RoutesOf(const MapDataStruct& map);

}  // namespace MapEdits
