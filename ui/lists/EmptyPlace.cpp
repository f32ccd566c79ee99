#include "ui/lists/EmptyPlace.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"

void EmptyPlace::Match() {
    if (rows) words->SetActive(!(wait && wait->IsActive()) && HasRoom());
}

/// Is true when there are no rows, or when they leave enough room below; then it moves into the middle of
/// that.
bool EmptyPlace::HasRoom() {
    const Rect around = GetObject().Parent()->Rect()->WorldBox();
    const float top = around.y + around.height;
    float end = top;
    for (std::size_t i = 0; i < rows->ChildCount(); ++i) {
        const Object& row = rows->Child(i);
        if (row.IsActiveSelf() && row.Rect()) end = std::min(end, row.Rect()->WorldBox().y);
    }
    if (end == top) return true;
    if (!staysBelowRows || end - around.y < GetObject().Rect()->WorldBox().height) return false;
    GetObject().SetPosition({GetObject().Position().x, (end + around.y) / 2.0f});
    return true;
}
