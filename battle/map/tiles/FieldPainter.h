#pragma once

#include <vector>

#include "battle/map/tiles/TileMeshes.h"
#include "engine/draw/Renderer.h"

class Field;
class FieldStrip;

/// Draws ground and walls in the right order among everything else of the battle: those of the battlefield,
/// or of a block of tiles that moves over it. The tiles' objects are children of its own.
class FieldPainter final : public Component {
public:
    void Show(Field& battlefield);
    /// Shows a block of tiles, whose row 0 is the lowest. The drawings move with the painter's object.
    void ShowBlock(Grid<const TileBase*> tiles);
    /// Keeps the chapter's landmark out of these parts of the map as far as possible: pages lie over them.
    void KeepLandmarkOutOf(std::vector<Rect> parts);
    /// Lets the drawings be chosen anew before the next frame is drawn.
    void Redraw() { isDirty = true; }

    void OnLateFrame() override;

private:
    friend class FieldStrip;

    void AddStrips(int rows, int groundOrder);
    FieldStrip& AddStrip(TileMeshes::Layer layer, SortingLayer sortingLayer, int order);
    void Refresh();
    void MarkLanes();

    Field* field = nullptr;  // null for a moving block
    Grid<const TileBase*> block;
    TileMeshes meshes;
    std::vector<Rect> covered;
    std::vector<FieldStrip*> wallStrips;  // one for each row
    bool isDirty = true;
};
