#pragma once

#include "engine/ui/RectTransform.h"

/// Shrinks its object, about its pivot, where the parent is lower than it: what was drawn for a tall phone
/// then stays whole on a short one.
class ShrinkToFit final : public Component {
public:
    using Needs = RectTransform;
    static constexpr LatePhase Late = LatePhase::Canvas;

    void OnEnable() override { Fit(); }
    void OnLateFrame() override { Fit(); }

private:
    void Fit();
};

template <class Visitor>
void Describe(Visitor&, ShrinkToFit&) {}
REGISTER_COMPONENT(ShrinkToFit);
