#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/draw/Renderer.h"

class Field;

/// The sea, or the lava, in which the battlefield lies; it grows dark with distance. Before that the land of
/// the battlefield goes on at all sides, for screens that show more than the map.
class Surroundings final : public Renderer {
public:
    void Init(const Field& battlefield, int chapter);
    void Draw(DrawList& list) override;

private:
    /// A cell beside walls that are no land: the land ends on it.
    struct End {
        int row;
        int col;
        const Sprite* land;
    };

    void FindEnds(const std::string& chapterTiles);
    void DrawSea(DrawList& list, const Rect& board) const;
    void DrawBoard(DrawList& list, const Rect& board) const;
    void DrawLand(DrawList& list, const Rect& map, const Rect& board) const;
    void DrawShore(DrawList& list, int firstRow, int endRow, int firstCol, int endCol) const;
    const Sprite* RiverOn(int row, int col) const;
    const Sprite* ThingOn(int row, int col) const;

    const Field* field = nullptr;
    int landCells = 0;  // at each side
    const Sprite* sea = nullptr;
    const Sprite* wave = nullptr;
    const Sprite* land = nullptr;
    const Sprite* rim = nullptr;
    const Sprite* wall = nullptr;
    std::vector<End> ends;
    // Rivers beyond the map, with banks at both sides, then at one, and without.
    std::array<const Sprite*, 4> riversBeside = {};  // the one bank below, or above
    std::array<const Sprite*, 4> riversAbove = {};   // and below the map; the one bank at the left, or right
    std::array<const Sprite*, 5> things = {};        // what stands on it
    Color darkness;
};
