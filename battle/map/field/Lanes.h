#pragma once

#include <vector>

class Field;
class Tile;

/// Returns the cells over which enemies will walk on the map as it is now, route after route. The lanes cut
/// corners as units do, and lead to the barricades when these leave no other way. A cell may appear once for
/// each lane.
std::vector<Tile*> FindLanes(const Field& field);
