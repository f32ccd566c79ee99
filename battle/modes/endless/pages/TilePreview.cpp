#include "battle/modes/endless/pages/TilePreview.h"

#include <algorithm>

#include "battle/map/field/Field.h"

const Grid<Tile*>& TilePreview::Show(const Grid<TileType>& types) {
    if (holder) holder->DestroyNow();
    holder = &GetObject().AddChild("Tiles");
    holder->SetActive(false);
    tiles = Grid<Tile*>(types.Height(), types.Width());
    for (int row = 0; row < types.Height(); ++row) {
        for (int col = 0; col < types.Width(); ++col) {
            Tile& tile = holder->AddChild("Tile").Add<Tile>();
            tile.SetCell(row, col);
            tile.tileType = types(row, col);
            tile.look = Field::GetTileHash(row, col);
            tiles(row, col) = &tile;
        }
    }
    for (Tile* tile : tiles) {
        for (std::size_t direction = 0; direction < tile->ConnectedTiles.size(); ++direction) {
            const int row = tile->Row() + MapConstants::DIRECTION_ROWOFFSET[direction];
            const int col = tile->Col() + MapConstants::DIRECTION_COLOFFSET[direction];
            if (tiles.Has(row, col)) tile->ConnectedTiles[direction] = tiles(row, col);
        }
    }
    isDirty = true;
    return tiles;
}

Vec2 TilePreview::MiddleOf(int row, int col) {
    return Field::GetTilePosition(row, col) * (CellSize / MapConstants::TileSize);
}

void TilePreview::Draw(DrawList& list) {
    if (isDirty) {
        Grid<const TileBase*> block(tiles.Height(), tiles.Width());
        std::ranges::copy(tiles, block.begin());
        meshes.Build(block);
        isDirty = false;
    }
    constexpr float Scale = CellSize / MapConstants::TileSize;
    const Affine place = GetObject().ToWorld() * Affine{{Scale, 0.0f}, {0.0f, Scale}, {}};
    using Layer = TileMeshes::Layer;
    for (const Layer layer : {Layer::Ground, Layer::Things, Layer::Walls, Layer::Top})
        meshes.Draw(list, layer, TileMeshes::AllRows, place, nullptr);
}
