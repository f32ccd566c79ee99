#pragma once

#include <vector>

#include "battle/map/tiles/TileMeshes.h"
#include "engine/draw/Renderer.h"

class Field;
class FieldStrip;

/// Draws ground and walls where they belong among everything else of the battle: those of the battlefield, or
/// of a block of tiles that moves over it. The tiles' objects are children of its own.
class FieldPainter final : public Component {
public:
    void Show(Field& battlefield);
    /// Row 0 is its lowest. It is drawn wherever the painter's object goes.
    void ShowBlock(Grid<const TileBase*> tiles);
    /// The drawings are chosen anew before the next picture.
    void Redraw() { isDirty = true; }

    void OnLateFrame() override;

private:
    friend class FieldStrip;

    void AddStrips(int rows, int groundOrder);
    FieldStrip& AddStrip(TileMeshes::Layer layer, SortingLayer sortingLayer, int order);
    void Refresh();
    void MarkLanes();

    Field* field = nullptr;  // none for a block
    Grid<const TileBase*> block;
    TileMeshes meshes;
    std::vector<FieldStrip*> wallStrips;  // a row each
    bool isDirty = true;
};
