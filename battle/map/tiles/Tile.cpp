#include "battle/map/tiles/Tile.h"

std::optional<Vec2> Tile::TargetPointOverride() const {
    const TileBase* finish = nullptr;
    for (const TileBase* next : ConnectedTiles) {
        if (next && next->IsFinishPoint) finish = next;
    }
    if (IsFinishPoint) finish = this;
    if (!finish) return std::nullopt;
    return Vec2{static_cast<float>(finish->Col()), static_cast<float>(finish->Row())};
}

void Tile::InitStartPointSpawnDirection() {
    constexpr float Half = MapConstants::TileHalfSize;
    clampSpawnPos = {Half, Half, -Half, -Half};
    for (std::size_t i = 0; i < clampSpawnPos.size(); ++i) {
        const TileBase* next = ConnectedTiles[static_cast<std::size_t>(MapConstants::AROUND_4_RULER[i])];
        if (!next || next->IsWall()) clampSpawnPos[i] = 0.0f;  // never in a wall or beyond the map's edge
    }
}

void Tile::DestroyTile() {
    if (tileType == TileType::DestroyableFloor || tileType == TileType::DestroyableWall) isDestroyed = true;
}
