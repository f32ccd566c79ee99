#pragma once

#include "engine/ui/RectTransform.h"

/// Shrinks its object, about its pivot, where the parent is lower than it: what was drawn for a tall phone
/// then stays whole on a short one.
class ShrinkToFit final : public Component {
public:
    using Needs = RectTransform;
    static constexpr LatePhase Late = LatePhase::Canvas;

    /// Above 0 it is as high as its parent, but laid out at least this high: for a page whose middle
    /// stretches.
    float leastHeight = 0.0f;

    void OnEnable() override { Fit(); }
    void OnLateFrame() override { Fit(); }

private:
    void Fit();

    FIELDS(ShrinkToFit, leastHeight);
};
REGISTER_COMPONENT(ShrinkToFit);
