/*
 * Draws a block of tiles through several strips, renderers that share one set of meshes, so that
 * walls can be sorted row by row among the units while ground, things and tops take one strip
 * each. A change only sets isDirty; the next strip to draw calls Refresh, which rebuilds the
 * meshes for all of them. For a moving block, OnLateFrame sorts the wall strips anew as it crosses
 * the field's rows.
 */
#include "battle/map/tiles/FieldPainter.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/map/field/Lanes.h"
#include "engine/draw/Camera.h"

namespace {

constexpr int RowOrder = 200;  // sorting orders between two rows

}  // namespace

/// Draws one row of a layer, or all of them.
class FieldStrip final : public Renderer {
public:
    FieldPainter* painter = nullptr;
    TileMeshes::Layer layer = TileMeshes::Layer::Ground;
    int row = TileMeshes::AllRows;

    void Draw(DrawList& list) override {
        painter->Refresh();
        const Camera* camera = FindMainCamera();
        const Rect view = camera ? camera->VisibleRect() : Rect{};
        painter->meshes.Draw(list, layer, row, GetObject().ToWorld(), camera ? &view : nullptr);
    }
};

void FieldPainter::Show(Field& battlefield) {
    field = &battlefield;
    AddStrips(field->Height(), 0);
}

void FieldPainter::ShowBlock(Grid<const TileBase*> tiles) {
    // The field's strips take 0 and 1, the block's 2 and 3.
    constexpr int AboveTheField = 2;
    block = std::move(tiles);
    AddStrips(block.Height(), AboveTheField);
}

void FieldPainter::KeepLandmarkOutOf(std::vector<Rect> parts) {
    covered = std::move(parts);
    Redraw();
}

void FieldPainter::AddStrips(int rows, int groundOrder) {
    isDirty = true;
    // A later call, as for a field that has grown, adds only the wall rows that are lacking.
    if (wallStrips.empty()) {
        AddStrip(TileMeshes::Layer::Ground, SortingLayer::Floor, groundOrder);
        AddStrip(TileMeshes::Layer::Things, SortingLayer::Floor, groundOrder + 1);
        AddStrip(TileMeshes::Layer::Top, SortingLayer::OnWall, 0);
    }
    for (int row = static_cast<int>(wallStrips.size()); row < rows; ++row) {
        // Row 3 comes 600 below row 0, so walls nearer the lower edge cover those behind them.
        wallStrips.push_back(&AddStrip(TileMeshes::Layer::Walls, SortingLayer::Unit,
                                       MapConstants::MapMaxSortingOrder - RowOrder * row));
        wallStrips.back()->row = row;
    }
}

FieldStrip& FieldPainter::AddStrip(TileMeshes::Layer layer, SortingLayer sortingLayer, int order) {
    FieldStrip& strip = GetObject().Add<FieldStrip>();
    strip.painter = this;
    strip.layer = layer;
    strip.sortingLayer = sortingLayer;
    strip.sortingOrder = order;
    return strip;
}

/// Puts the walls of a moving block into the rows of the field that they are over.
void FieldPainter::OnLateFrame() {
    if (field) return;
    const auto any = std::ranges::find_if(block, [](const TileBase* tile) { return tile != nullptr; });
    if (any == block.end()) return;
    const int row = static_cast<int>(any - block.begin()) / block.Width();
    // With the first tile in block row 1 and over grid row 4, the block's row 0 is over row 3; its
    // row 2 then sorts as grid row 5, 1000 below the maximum.
    const int lowest = MapConstants::CellOf((*any)->GetObject().Position().y) - row;
    for (FieldStrip* strip : wallStrips)
        strip->sortingOrder = MapConstants::MapMaxSortingOrder - RowOrder * (lowest + strip->row);
}

void FieldPainter::Refresh() {
    if (!isDirty) return;
    isDirty = false;
    if (field) {
        MarkLanes();
        // Copied afresh at each rebuild, so replaced tiles and a grown map are taken in; a moving
        // block keeps the grid it was given.
        block = Grid<const TileBase*>(field->Height(), field->Width());
        std::ranges::copy(field->Tiles(), block.begin());
    }
    meshes.Build(block, field ? Landmark::Find(block, covered) : Landmark());
}

void FieldPainter::MarkLanes() {
    for (Tile* tile : field->Tiles())
        tile->isLane = false;
    for (Tile* tile : FindLanes(*field))
        tile->isLane = true;
}
