#pragma once

#include "engine/ui/RectTransform.h"
#include "ui/pages/BaseWindow.h"

/// A box beside a row of a ranking, with a tail that points at it. The next tap closes it.
class RankingBubble : public BaseWindow {
protected:
    /// Pops up anew. `pos` is a place in the world; with `arrowDown` the box stands above it.
    void ShowAt(Vec2 pos, bool arrowDown);

    Ref<RectTransform> Bg;
    Ref<Object> arrow_up;
    Ref<Object> arrow_down;

    FIELDS(RankingBubble, Bg, arrow_up, arrow_down);
};
