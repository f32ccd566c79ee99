#pragma once

#include <optional>

#include "engine/base/Math.h"
#include "engine/scene/Object.h"
#include "ui/pages/BaseWindow.h"

/// The hand that shows what to tap, or to drag. Its object lies at the finger's tip.
class GuideHand final : public BaseWindow {
public:
    /// How far up a skill is dragged, in page units.
    static constexpr float DragLength = 800.0f;

    /// From the lower right, or from where there is room. `isBubbleBelow`: it lies flat, out of its way.
    void PointAt(const Rect& target, bool isBubbleBelow);
    /// Slides up from there, again and again.
    void DragFrom(Vec2 start);

    void OnFrame() override;

private:
    void Slide();

    std::optional<Vec2> dragStart;

    Ref<Object> finger;
    Ref<Object> ripple;

    FIELDS(GuideHand, finger, ripple);
};
REGISTER_COMPONENT(GuideHand);
