#pragma once

#include <vector>

class Tile;

/// Where units start, and where they walk to.
struct RouteInfo {
    // The numbers of routes besides those of the map, which count from 0.
    static constexpr int LineFlow = 10;           // 10, 11 …: from one point of a loop to the next
    static constexpr int DestroyableWalls = 100;  // for walking units only
    static constexpr int Barricades = 200;
    static constexpr int Boss = 300;     // the map's second route, on the ground as it was at the start
    static constexpr int Extra = 500;    // 500 + k: to chosen tiles
    static constexpr int ToTile = 1000;  // 1000 and more: to one tile each

    int Index = -1;
    int StartPointID = -1;
    int CheckPointID = -1;  // weight layer that its units follow; -1 for none
    int FinishPointID = -1;
    std::vector<Tile*> StartingPoints;
    std::vector<Tile*> FinishPoints;
};
