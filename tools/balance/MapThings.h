#pragma once

#include <string>
#include <vector>

#include "battle/map/format/MapDataStruct.h"

/// A map from which all things of one kind were taken.
struct PoorerMap {
    std::string thing;
    MapDataStruct map;
};

/// Takes each kind of thing that acts out of the map, one after the other.
std::vector<PoorerMap> TakeThingsOut(const MapDataStruct& map);

/// Is true when many cells of floor have water or lava on one side.
bool HasWaterBesideFloor(const MapDataStruct& map);
