/*
 * Turns pointer events into strokes on the map editor's field. A stroke starts with a press that
 * no other element has taken, gathers each touched tile once in touchList, and ends with the
 * release, which brings the field up to date. On the Map layer the tiles change during the stroke,
 * or at its end with the box tool; on the other layers only the tile under the release counts.
 */
#include "tools/map_editor/DrawController.h"

#include <algorithm>
#include <cmath>

#include "battle/map/field/Field.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvents.h"
#include "tools/map_editor/MapEditorController.h"

namespace {

MapEditorController& Editor() {
    return *MapEditorController::Instance;
}

Tile* TileUnder(Vec2 screen) {
    return Editor().ClickTile(FindMainCamera()->ToWorld(screen));
}

}  // namespace

void DrawController::OnLateFrame() {
    if (Editor().IsDrawDecoration) return;
    for (const InputEvent& event : Input::Events()) {
        const bool isPress = event.kind == InputKind::PointerDown && event.button == 0;
        const bool isRelease = event.kind == InputKind::PointerUp && event.button == 0;
        // A press that was taken keeps the whole stroke from starting, even if the pointer then
        // moves onto the map.
        if (isPress) isHeld = !event.isTaken;
        if (!isHeld) continue;
        if (isRelease) Release(event.position);
        if ((isPress || event.kind == InputKind::PointerMove) && !FindElementAt(event.position))
            Hold(event.position);
    }
}

void DrawController::Hold(Vec2 screen) {
    if (Editor().editorLayer != EditorLayer::Map) return;
    if (drawTool == DrawTool::Box) return DrawBox(screen);
    // A quick hand leaves out cells between two frames.
    const Vec2 to = FindMainCamera()->ToWorld(screen), from = lastPlace.value_or(to);
    // Keeps each step shorter than half a tile: a move of 2.6 half tiles gets 1 + 2 = 3 steps of
    // about 0.87. A first press has no distance and gets one step, at the place itself.
    const int steps = 1 + Truncate(Distance(from, to) / MapConstants::TileHalfSize);
    for (int step = 1; step <= steps; ++step) {
        const Vec2 place = from + (to - from) * (static_cast<float>(step) / static_cast<float>(steps));
        if (Tile* tile = Editor().ClickTile(place)) TouchTile(*tile);
    }
    lastPlace = to;
}

void DrawController::Release(Vec2 screen) {
    isHeld = false;
    // Otherwise the next stroke would be joined to the end of this one by a line.
    lastPlace.reset();
    Tile* tile = FindElementAt(screen) ? nullptr : TileUnder(screen);
    if (Editor().editorLayer != EditorLayer::Map && tile) DrawWeight(*tile);
    if (boxStart) MatchBox(tile);
    MatchListImage();
}

void DrawController::DrawBox(Vec2 screen) {
    if (!boxStart) {
        boxStart = screen;
        boxCorner = TileUnder(screen);
    }
    const float unitsPerPixel = Canvas::Of(selectBorder->GetObject())->pageWidth / ScreenSize().x;
    const Vec2 span = (screen - *boxStart) * unitsPerPixel;
    selectBorder->GetObject().SetActive(true);
    // The position counts from the middle of the screen, in page units. On a screen of 960 by 540
    // with a page width of 1920, a drag from (100, 100) to (300, 200) gives (-560, -240) and a
    // size of 400 by 200.
    selectBorder->SetAnchoredPosition((screen + *boxStart - ScreenSize()) * 0.5f * unitsPerPixel);
    selectBorder->SetSize({std::abs(span.x), std::abs(span.y)});
}

void DrawController::MatchBox(const Tile* corner) {
    selectBorder->GetObject().SetActive(false);
    boxStart.reset();
    // A box that starts or ends off the field, or is released over an element, is dropped without
    // a change.
    if (!corner || !boxCorner) return;
    // Sorts the bounds, so a drag from row 7 up to row 3 also covers 3 to 7. The braces matter:
    // this form of minmax returns values, while the one with two arguments returns references that
    // may dangle.
    const auto [firstRow, lastRow] = std::minmax({corner->Row(), boxCorner->Row()});
    const auto [firstCol, lastCol] = std::minmax({corner->Col(), boxCorner->Col()});
    for (int row = firstRow; row <= lastRow; ++row) {
        for (int col = firstCol; col <= lastCol; ++col)
            TouchTile(*Editor().GetField()->GetTile(row, col));
    }
}

void DrawController::DrawWeight(Tile& tile) {
    // The Map layer has no weight, so the index is the layer's number less 1. Callers must rule
    // that layer out, as Release does.
    int& weight = tile.BonusWeight[static_cast<std::size_t>(Editor().editorLayer) - 1];
    weight = weight == MapConstants::MarkedWeight ? 0 : MapConstants::MarkedWeight;
    Editor().KeepPainting();
}

void DrawController::TouchTile(Tile& tile) {
    // Holding still or crossing a tile again within a stroke must not apply the tool twice.
    if (std::ranges::find(touchList, Ref(&tile)) != touchList.end()) return;
    touchList.push_back(&tile);
    if (drawTileType == TileType::ConnectPoint) return Editor().MatchConnectPoint(tile);
    if (drawTileType == TileType::LineFlowPoint) return Editor().MatchLineFlowPoint(tile);
    if (tile.IsStartingPoint || tile.IsFinishPoint) return;  // their lists decide about these cells
    // Has to be asked before the type changes, because a destroyable tile that is painted over
    // counts as well as a new one.
    needsNewTiles |= tile.IsDestroyable() || drawTileType == TileType::DestroyableWall;
    tile.ChangeTileType(drawTileType, false);
    tile.MatchImage();
}

void DrawController::MatchListImage() {
    if (touchList.empty()) return;
    touchList.clear();
    // Strokes that involve destroyable tiles need the editor's full Edit; for others it is enough
    // to match the connected tiles and keep the painting. The exchange also clears the flag for
    // the next stroke.
    if (std::exchange(needsNewTiles, false)) return Editor().Edit();
    Editor().GetField()->MatchConnectedTiles();
    Editor().KeepPainting();
}
