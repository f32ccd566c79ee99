#pragma once

#include "engine/ui/RectTransform.h"

/// Shrinks its object, about its pivot, when the parent isn't as high: what was drawn for a tall phone is
/// then seen whole on a short one.
class ShrinkToFit final : public Component {
public:
    using Needs = RectTransform;
    static constexpr LatePhase Late = LatePhase::Canvas;

    /// For a page whose middle stretches. Above 0, the object is as high as its parent, but never laid out
    /// lower than this; it is shrunk instead.
    float leastHeight = 0.0f;

    void OnEnable() override { Fit(); }
    void OnLateFrame() override { Fit(); }

private:
    void Fit();

    FIELDS(ShrinkToFit, leastHeight);
};
REGISTER_COMPONENT(ShrinkToFit);
