#pragma once

#include <array>
#include <cmath>
#include <string_view>

/// The measures of the battlefield.
///
/// Cells are counted by row and column, row 0 at the bottom. Directions to the eight neighbours are numbered
/// anticlockwise: 0 right, 1 up-right, 2 up, 3 up-left, 4 left, 5 down-left, 6 down, 7 down-right.
namespace MapConstants {

/// The unit-pool settings of generated waves, as JSON.
extern const std::string_view ConfigText;

inline constexpr float TileSize = 1.2f;
inline constexpr float TileHalfSize = 0.6f;
inline constexpr std::array<int, 8> DIRECTION_COLOFFSET = {1, 1, 0, -1, -1, -1, 0, 1};
inline constexpr std::array<int, 8> DIRECTION_ROWOFFSET = {0, 1, 1, 1, 0, -1, -1, -1};
/// The number of the neighbour that lies in each `Direction`.
inline constexpr std::array<std::size_t, 4> DIRECTION_NEIGHBOUR = {6, 4, 2, 0};
inline constexpr std::array<int, 4> AROUND_4_RULER = {0, 2, 4, 6};
inline constexpr std::array<int, 4> OBLIQUE_4_RULER = {1, 3, 5, 7};
inline constexpr int MapMaxSortingOrder = 10000;
inline constexpr float TimePerWave = 20.0f;  // seconds; a generated group that takes longer is sped up
inline constexpr float UNIT_STANDARD_MASS = 1.0f;

/// The weight of a cell that is marked on a layer of weights.
constexpr int MarkedWeight = 2;

/// Returns the row or column in which a world coordinate lies.
inline int CellOf(float coordinate) {
    return static_cast<int>(std::floor(coordinate / TileSize));
}

}  // namespace MapConstants
