#pragma once

#include <vector>

class Field;
class Tile;

/// Returns the cells over which enemies will walk on the map as it is now, route after route. The lanes cut
/// corners as units do, and lead to the barricades when these leave no other way. A cell may appear once for
/// each lane.
std::vector<Tile*> FindLanes(const Field& field);

/// Returns the cells over which a boss walks, who keeps to the way that was there at first. Empty when the
/// map has no way for bosses.
std::vector<Tile*> FindLanesOfBosses(const Field& field);
