#include "battle/map/tiles/Terrain.h"

#include "battle/map/tiles/Tile.h"

namespace {

constexpr std::uint8_t PlainStep = 1;
constexpr std::uint8_t RailStep = 3;

void CountBlocks(Terrain::Layer& layer, const std::vector<std::uint8_t>& isClosed, const Terrain& terrain) {
    const std::size_t stride = static_cast<std::size_t>(terrain.stride);
    layer.horizontalBlocks.assign(terrain.Size(), 0);
    layer.verticalBlocks.assign(terrain.Size(), 0);
    layer.allBlocks.assign(terrain.Size(), 0);
    const std::uint8_t* closed = isClosed.data();
    for (std::size_t i = stride + 1; i + stride + 1 < terrain.Size(); ++i) {
        const std::uint8_t open = layer.isOpen[i];
        const int horizontal = closed[i - 1] + closed[i + 1];
        const int vertical = closed[i - stride] + closed[i + stride];
        const int oblique =
            closed[i - stride - 1] + closed[i - stride + 1] + closed[i + stride - 1] + closed[i + stride + 1];
        layer.horizontalBlocks[i] = static_cast<std::uint8_t>(horizontal * open);
        layer.verticalBlocks[i] = static_cast<std::uint8_t>(vertical * open);
        layer.allBlocks[i] = static_cast<std::uint8_t>((horizontal + vertical + oblique) * open);
    }
}

}  // namespace

void Terrain::Read(const Grid<Tile*>& tiles, const Grid<std::uint8_t>& obstacles) {
    height = tiles.Height();
    width = tiles.Width();
    stride = width + 2;
    finishTiles.clear();
    portalTiles.clear();
    destroyableWalls.clear();
    steps.assign(Size(), PlainStep);
    for (std::vector<int>& weights : bonusWeights)
        weights.assign(Size(), 0);
    // Beyond the edge nobody can go, but there is no wall to keep away from either.
    std::array<std::vector<std::uint8_t>, 2> isClosed;
    for (int flying : {0, 1}) {
        layers[flying].isOpen.assign(Size(), 0);
        isClosed[flying].assign(Size(), 0);
    }

    for (int row = 0; row < height; ++row) {
        for (int col = 0; col < width; ++col) {
            Tile& tile = *tiles(row, col);
            const std::size_t place = PlaceOf(row, col);
            for (int flying : {0, 1}) {
                const bool isOpen = tile.IsUnitPassable(flying) && !obstacles(row, col);
                layers[flying].isOpen[place] = isOpen;
                isClosed[flying][place] = !isOpen;
            }
            if (tile.tileType == TileType::Rail) steps[place] = RailStep;
            for (std::size_t k = 0; k < bonusWeights.size(); ++k)
                bonusWeights[k][place] = tile.BonusWeight[k];
            if (tile.IsFinishPoint) finishTiles.push_back(&tile);
            if (tile.tileType == TileType::Portal) portalTiles.push_back(&tile);
            if (tile.tileType == TileType::DestroyableWall && tile.IsDestroyable())
                destroyableWalls.push_back(&tile);
        }
    }
    for (int flying : {0, 1})
        CountBlocks(layers[flying], isClosed[flying], *this);
}
