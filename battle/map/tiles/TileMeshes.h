#pragma once

#include <array>
#include <memory>
#include <set>
#include <vector>

#include "battle/map/field/Grid.h"
#include "battle/map/tiles/Landmark.h"
#include "engine/draw/DrawList.h"

class TileBase;
class TileRuler;

/// The drawings of a block of tiles, each where its tile lies within the block. They change seldom, so they
/// are kept ready to draw, by row and layer, and rows out of sight cost nothing.
class TileMeshes {
public:
    /// In the order in which they are painted.
    enum class Layer { Ground, Things, Walls, Top };
    static constexpr int AllRows = -1;

    TileMeshes();
    ~TileMeshes();

    /// Chooses all drawings anew. Cells may be null.
    void Build(const Grid<const TileBase*>& tiles, const Landmark& landmark = {});
    /// Draws one row of a layer, or all, lower rows over higher ones. Rows outside `view` are left out.
    void Draw(DrawList& list, Layer layer, int row, const Affine& place, const Rect* view) const;

private:
    struct Picture {
        const Sprite* sprite;
        Affine place;
        int phase;  // -1: always there; 0 and 1 take turns
        bool isGray;
    };
    struct Strip {
        std::vector<Picture> pictures;
        float bottom = 0.0f;
        float top = 0.0f;

        void Add(const Sprite* sprite, const TileBase& tile, float degrees = 0.0f, int phase = -1,
                 Vec2 offset = {}, bool isMirrored = false);
        void Draw(DrawList& list, const Affine& place) const;
    };
    using Row = std::vector<const TileBase*>;

    void FindFloors(const Grid<const TileBase*>& tiles);
    Strip& StripOf(Layer layer, int row);
    void PaintGround(const Row& tiles, int row);
    void PaintWalls(const Row& tiles, int row);
    void PaintLand(const Grid<const TileBase*>& tiles, const Landmark& landmark);
    void PaintGates(const Row& tiles, int row);
    void PaintTop(const Row& tiles, int row);
    void PaintDecorations(const TileBase& tile, int row);

    std::unique_ptr<TileRuler> ruler;
    std::array<std::vector<Strip>, 4> layers;
    std::set<const TileBase*> walked;  // lanes, and what was one: nothing appears there when the way changes
    std::vector<Rect> floors;          // where nothing below the tiles can be seen
};
