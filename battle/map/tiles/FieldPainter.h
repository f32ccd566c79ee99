#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "battle/map/tiles/TileRuler.h"
#include "engine/draw/Renderer.h"

class Field;
class FieldStrip;
class Texture;
class Tile;

/// Draws the battlefield's ground and walls. What it draws changes seldom, so it is kept as meshes, one a
/// row, and rows out of sight cost nothing.
class FieldPainter final : public Component {
public:
    void Show(Field& battlefield);
    /// The drawings are chosen anew before the next picture.
    void Redraw() { isDirty = true; }

private:
    friend class FieldStrip;

    /// Pictures from one texture.
    struct Mesh {
        const Texture* texture;
        int phase;  // -1: always there; 0 and 1 take turns
        std::vector<Vertex> vertices;
    };
    struct Strip {
        std::vector<Mesh> meshes;
        float bottom = 0.0f;
        float top = 0.0f;

        void Add(const Sprite* sprite, Vec2 middle, float degrees = 0.0f, int phase = -1);
        void Draw(DrawList& list) const;
    };

    void Refresh();
    void MarkLanes();
    void PaintGround(int row);
    void PaintWalls(int row);
    void PaintTop(int row);
    void PaintRim(Strip& strip, const Tile& tile) const;
    void PaintDecorations();
    FieldStrip& AddStrip(SortingLayer layer, int order, const std::vector<Strip>& strips);

    Field* field = nullptr;
    std::unique_ptr<TileRuler> ruler;
    std::vector<Strip> ground;  // a row each
    std::vector<Strip> things;  // that lie on it, also across the edges of cells
    std::vector<Strip> walls;
    std::vector<Strip> top;
    int wallRenderers = 0;
    bool isDirty = true;
};
