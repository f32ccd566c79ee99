/*
 * Writes the direction number that flying units get on route 0 over each tile, asked anew at each
 * draw. Cells without a way show 8, and nothing appears while route 0 has no flow field.
 */
#include "battle/map/field/FlowFieldView.h"

#include "battle/map/field/Field.h"

void FlowFieldView::Init(const Field& battlefield) {
    field = &battlefield;
    sortingLayer = SortingLayer::Above;
}

void FlowFieldView::Draw(DrawList& list) {
    constexpr Rect Cell{-64.0f, -64.0f, 128.0f, 128.0f};
    const FlowField* way = field->GetFlowField(0);
    if (!way) return;
    for (const Tile* tile : field->Tiles()) {
        const int direction = way->GetFlowVector(true, tile->Row(), tile->Col());
        number.Arrange(std::to_string(direction), TextStyle{}, Cell);
        number.Draw(list, Affine::From(tile->LocalPosition(), 0.0f, {WorldPerPixel, WorldPerPixel}));
    }
}
