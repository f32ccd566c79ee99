#include "engine/ui/ShrinkToFit.h"

#include <algorithm>

void ShrinkToFit::Fit() {
    const Object* parent = GetObject().Parent();
    if (!parent || !parent->Rect()) return;
    if (leastHeight > 0.0f) GetObject().Rect()->SetHeight(std::max(parent->Rect()->Height(), leastHeight));
    const float share = std::min(1.0f, parent->Rect()->Height() / GetObject().Rect()->Height());
    GetObject().SetLocalScale({share, share});
}
