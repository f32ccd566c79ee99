#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "battle/map/field/Grid.h"

class Tile;

/// What all flow fields need to know of the cells, side by side in memory. Around the grid lies a rim of
/// closed cells, so that looking at a neighbour needs no test.
struct Terrain {
    struct Layer {
        std::vector<std::uint8_t> isOpen;  // can be entered, and no barricade or platform is there
        // How many neighbours of an open cell are closed
        std::vector<std::uint8_t> horizontalBlocks;
        std::vector<std::uint8_t> verticalBlocks;
        std::vector<std::uint8_t> allBlocks;
    };

    void Read(const Grid<Tile*>& tiles, const Grid<std::uint8_t>& obstacles);
    std::size_t PlaceOf(int row, int col) const {
        return static_cast<std::size_t>((row + 1) * stride + col + 1);
    }
    std::size_t Size() const { return static_cast<std::size_t>((height + 2) * stride); }

    int height = 0;
    int width = 0;
    int stride = 0;
    std::array<Layer, 2> layers;      // for walking and for flying units
    std::vector<std::uint8_t> steps;  // what a step onto the cell costs
    std::array<std::vector<int>, 5> bonusWeights;
    std::vector<Tile*> finishTiles;
    std::vector<Tile*> portalTiles;
    std::vector<Tile*> destroyableWalls;
};
