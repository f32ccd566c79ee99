#pragma once

#include "battle/map/format/MapDataStruct.h"

/// Where enemies come from: up to three cells of one code. Pairs are row and column.
struct SpawnConfig {
    std::string Name;
    MapPoint Point1{};
    MapPoint Point2{};  // 0, 0: none
    MapPoint Point3{};
    std::vector<MapPoint> furtherPoints{};  // of the map, for which a row has no room
};

struct EndPointConfig {
    std::string Name;
    MapPoint Point{};
    std::vector<MapPoint> furtherPoints{};
};

/// A route.
struct WeightConfig {
    std::string Start;
    std::string End{};
    std::string Path{};  // the weight layer as the buttons count it, from 1; "0": none
};

/// Changes of a map's record. Whatever stands on the map moves with its cells. They throw std::runtime_error
/// when the change makes no sense.
namespace MapEdits {

void AddTopRow(MapDataStruct& map);
void DelTopRow(MapDataStruct& map);
void AddDownRow(MapDataStruct& map);
void DelDownRow(MapDataStruct& map);
void AddLeftCol(MapDataStruct& map);
void DelLeftCol(MapDataStruct& map);
void AddRightCol(MapDataStruct& map);
void DelRightCol(MapDataStruct& map);
/// At the top and on the right; never less than 4 by 4.
void ResetSize(MapDataStruct& map, int rows, int columns);
/// A quarter turn clockwise.
void Rotate(MapDataStruct& map);
std::vector<std::string> RotateList(const std::vector<std::string>& rows);

/// The codes of the points go into the rows.
void WritePoints(MapDataStruct& map, const std::vector<SpawnConfig>& starts,
                 const std::vector<EndPointConfig>& ends);
void WriteRoutes(MapDataStruct& map, const std::vector<WeightConfig>& routes);
std::vector<WeightConfig> RoutesOf(const MapDataStruct& map);

}  // namespace MapEdits
