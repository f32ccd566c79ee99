#pragma once

#include "engine/ui/RectTransform.h"
#include "ui/pages/BaseWindow.h"

/// A speech bubble beside a row of a ranking. The next tap closes it.
class RankingBubble : public BaseWindow {
protected:
    /// Opens the bubble. `pos` is a place in the world; with `arrowDown` the bubble stands above it.
    void ShowAt(Vec2 pos, bool arrowDown);

    Ref<RectTransform> Bg;
    Ref<Object> arrow_up;
    Ref<Object> arrow_down;

    FIELDS(RankingBubble, Bg, arrow_up, arrow_down);
};
