#pragma once

#include <vector>

class Field;
class Tile;

/// The cells over which enemies will walk as the map is now, route after route: round the corners as they cut
/// them, and to the barricades when these leave no other way. A cell is there once for each route.
std::vector<Tile*> FindLanes(const Field& field);
