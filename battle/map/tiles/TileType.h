#pragma once

#include <cstdint>

// Map files contain these numbers, so none may ever change.

enum class TileType : std::int32_t {
    Floor,
    Wall,
    Lava,  // or water
    Portal,
    Door,
    Obstacle,
    Rail,
    SpikedWall,
    SacrificialPit,
    DestroyableFloor,
    DestroyableWall,
    LineFlowPoint,
    ConnectPoint,
    Count
};
/// A bit for each tile type, for `MapController::DetectionTileType`.
constexpr int MaskOf(TileType type) {
    return 1 << static_cast<int>(type);
}

enum class RailType : std::int32_t { Cart, Bison, Tunnel, Count };
/// Which end of a rail a tile is.
enum class RailTileType : std::int32_t { None, Enter, Exit };
