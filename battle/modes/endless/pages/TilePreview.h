#pragma once

#include <vector>

#include "battle/map/field/Grid.h"
#include "battle/map/tiles/TileMeshes.h"
#include "battle/map/tiles/TileType.h"
#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"

class Tile;

/// A block of tiles among the widgets of a page, with the drawings of the battlefield. A cell is `CellSize`
/// page units, and the block's lower left corner lies at its object.
class TilePreview final : public Renderer {
public:
    static constexpr float CellSize = 120.0f;

    /// Replaces the block that was shown before. The tiles may be changed until the next frame is drawn.
    const Grid<Tile*>& Show(const Grid<TileType>& types);
    static Vec2 MiddleOf(int row, int col);

    void Draw(DrawList& list) override;

private:
    Ref<Object> holder;  // the tiles' parent, inactive so that they take no part in the battle
    Grid<Tile*> tiles;
    TileMeshes meshes;
    bool isDirty = false;

    FIELDS(TilePreview);
};
REGISTER_COMPONENT(TilePreview);
