/*
 * Turns a set of grid cells from floor to lava and back on a timer and fades their pictures to
 * match. Init keeps each cell and its picture; it dereferences the cells, so FindFault must have
 * accepted the record. OnLateFrame then counts the timer down, lets Switch change the cells at
 * once, and moves the visible height after them.
 */
#include "battle/map/moving/HeavyPlatform.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/map/moving/Slab.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/FrameTime.h"

std::vector<TileBase*> HeavyPlatform::CellsOf(const Field& field, const HeavyPlatformData& data) {
    std::vector<TileBase*> cells;
    for (std::size_t line = 0; line < data.Terrain.size(); ++line) {
        for (std::size_t place = 0; place < data.Terrain[line].size(); ++place)
            cells.push_back(
                field.GetTile(data.Row + static_cast<int>(place), data.Col + static_cast<int>(line)));
    }
    return cells;
}

std::string_view HeavyPlatform::FindFault(const Field& field, const HeavyPlatformData& data) {
    if (!field.IsTilePositionValid(data.Row, data.Col) ||
        std::ranges::count(CellsOf(field, data), nullptr) > 0)
        return "it lies off the map";
    return data.UpTime > 0.0f && data.DownTime > 0.0f ? "" : "it needs a time up and a time down";
}

void HeavyPlatform::Init(Field& field, const HeavyPlatformData& data) {
    constexpr int AboveTheGround = 2;
    timer = upTime = data.UpTime;
    downTime = data.DownTime;
    const std::vector<TileBase*> cells = CellsOf(field, data);
    const auto isOwn = [&](const TileBase& tile) { return std::ranges::count(cells, &tile) > 0; };
    for (TileBase* cell : cells) {
        tiles.emplace_back(cell);
        pieces.emplace_back(AddSlabPiece(*cell, "platform_heavy", AboveTheGround, isOwn));
    }
}

void HeavyPlatform::OnLateFrame() {
    constexpr float SinkingSeconds = 0.4f;
    constexpr Color Sunk{0.55f, 0.7f, 0.85f, 0.4f};  // still visible, since units still walk on it
    timer -= Time().delta;
    // Switch sets the timer to the full time again, so what this frame ran over is dropped.
    if (timer <= 0.0f) Switch();
    // A change takes 0.4 seconds: 0.1 seconds after going down, height is 0.75.
    height = Clamp01(height + (isUp ? Time().delta : -Time().delta) / SinkingSeconds);
    for (const Ref<SpriteRenderer>& piece : pieces) {
        if (piece) piece->color = Lerp(Sunk, Color{}, height);
    }
}

void HeavyPlatform::Switch() {
    isUp = !isUp;
    timer = isUp ? upTime : downTime;
    for (const Ref<TileBase>& tile : tiles) {
        if (!tile) continue;
        tile->tileType = isUp ? TileType::Floor : TileType::Lava;
        tile->field->OnTerrainUpdate(tile.Get(), false);
    }
}
