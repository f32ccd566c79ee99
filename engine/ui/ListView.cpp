/*
 * Shows a long list with few objects: cells that leave the view are switched off and kept in
 * `spare`, and indices that come into view take one from there or a new clone. Show sets the count
 * and the content's length; UpdateCells, which also runs late in the frame, makes `shown` match
 * the indices in sight. Which cells are in sight is worked out from the cell size and the
 * content's place, not from the cells themselves.
 */
#include "engine/ui/ListView.h"

#include <algorithm>
#include <cmath>

void ListView::OnCreate() {
    view = GetObject().Find<ScrollView>();
    Prepare();
}

// Runs again with each Show, so a view or cell that was missing at creation can still be found,
// and a changed cell size counts. The cell serves only as the mould for clones, so it is switched
// off.
void ListView::Prepare() {
    if (!view) view = GetObject().Find<ScrollView>();
    if (!view || !view->content) return;
    if (!cell && view->content->GetObject().ChildCount() > 0) cell = view->content->GetObject().Child(0);
    if (!cell || !cell->Rect()) return;
    cellsPerLine = std::max(1, cellsPerLine);
    cellSize = cell->Rect()->Size();
    cell->SetActive(false);
}

void ListView::Show(int newCount) {
    Prepare();
    if (!cell) return;
    count = std::max(0, newCount);
    const bool isAcross = view->isHorizontal;
    // Rounds up for a last line that isn't full: 7 cells at 3 per line make (7 + 2) / 3 = 3 lines.
    const int lines = (count + cellsPerLine - 1) / cellsPerLine;
    const float step = isAcross ? cellSize.x + spacing.x : cellSize.y + spacing.y;
    const float gap = isAcross ? spacing.x : spacing.y;
    const float length =
        (isAcross ? padding.x : padding.y) * 2.0f + static_cast<float>(lines) * step - (lines > 0 ? gap : 0);
    RectTransform& content = *view->content;
    content.SetSize(isAcross ? Vec2{length, content.Height()} : Vec2{content.Width(), length});
    // Comes before UpdateCells, which fills the cells that it takes; the other way round, those
    // would be filled twice.
    FillAgain();
    UpdateCells();
}

/// Fills the cells again that stay in sight.
void ListView::FillAgain() {
    const auto [first, last] = IndicesInSight();
    for (const Shown& there : std::vector(shown)) {  // a copy, because `fill` may call Show
        if (!there.object || there.index < first || there.index >= last) continue;
        Place(*there.object, there.index);
        if (fill) fill(*there.object, there.index);
    }
}

Object* ListView::FindCell(int index) const {
    for (const Shown& there : shown) {
        if (there.index == index) return there.object.Get();
    }
    return nullptr;
}

void ListView::ScrollToCell(int index) {
    if (!cell || index < 0 || index >= count) return;
    const Vec2 hidden = view->content->Size() - view->View().Size();
    const Vec2 place = PlaceOf(index);
    const float across = hidden.x > 0.0f ? Clamp01((place.x - padding.x) / hidden.x) : 0.0f;
    const float down = hidden.y > 0.0f ? Clamp01((-place.y - padding.y) / hidden.y) : 0.0f;
    view->SetNormalizedPosition({across, 1.0f - down});
    UpdateCells();
}

Vec2 ListView::PlaceOf(int index) const {
    const float line = static_cast<float>(index / cellsPerLine),
                inLine = static_cast<float>(index % cellsPerLine);
    const Vec2 step = cellSize + spacing;
    const Vec2 steps = view->isHorizontal ? Vec2{line, inLine} : Vec2{inLine, line};
    return {padding.x + steps.x * step.x, -padding.y - steps.y * step.y};
}

void ListView::UpdateCells() {
    if (!cell || !view || !view->content) return;
    const auto [first, last] = IndicesInSight();
    const auto isOutside = [&, first = first, last = last](Shown& there) {
        if (there.object && there.index >= first && there.index < last) return false;
        // Done before the loop below, so that a cell leaving at one end can serve at the other. An
        // entry whose object is gone is just dropped.
        Put(there);
        return true;
    };
    std::erase_if(shown, isOutside);
    for (int index = first; index < last; ++index) {
        if (!FindCell(index)) Take(index);
    }
}

std::pair<int, int> ListView::IndicesInSight() const {
    const Rect seen = view->View().Box();
    const RectTransform& content = *view->content;
    const Vec2 place = content.GetObject().LocalPosition();
    const Rect box = content.Box();
    const bool isAcross = view->isHorizontal;
    const float start =
        isAcross ? seen.x - (place.x + box.x) - padding.x : (place.y + box.Top()) - seen.Top() - padding.y;
    const float length = isAcross ? seen.width : seen.height;
    const float step = std::max(1.0f, isAcross ? cellSize.x + spacing.x : cellSize.y + spacing.y);
    const float size = isAcross ? cellSize.x : cellSize.y;
    const int firstLine = std::max(0, static_cast<int>(std::floor((start - size) / step)) + 1);
    const int lastLine = std::max(firstLine, static_cast<int>(std::ceil((start + length) / step)));
    return {std::min(count, firstLine * cellsPerLine), std::min(count, lastLine * cellsPerLine)};
}

void ListView::Take(int index) {
    while (!spare.empty() && !spare.back())
        spare.pop_back();
    Ref<Object> object = spare.empty() ? Ref(cell->Clone(&view->content->GetObject())) : spare.back();
    if (!spare.empty()) spare.pop_back();
    Place(*object, index);
    // Listed before `fill` runs, so that a Show called from there finds this cell and doesn't take
    // a second one.
    shown.push_back({index, object});
    object->SetActive(true);
    if (fill) fill(*object, index);
}

void ListView::Place(Object& object, int index) const {
    RectTransform& rect = *object.Rect();
    rect.SetAnchors({0.0f, 1.0f}, {0.0f, 1.0f});
    rect.SetSizeDelta(cellSize);
    // PlaceOf gives the upper left corner, but the position is that of the pivot: a centred pivot
    // in a 100 by 100 cell adds (50, -50).
    rect.SetAnchoredPosition(PlaceOf(index) + cellSize * (rect.Pivot() - Vec2{0.0f, 1.0f}));
}

void ListView::Put(Shown& there) {
    if (!there.object) return;
    there.object->SetActive(false);
    spare.push_back(there.object);
}
