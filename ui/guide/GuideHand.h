#pragma once

#include <optional>

#include "engine/base/Math.h"
#include "engine/scene/Object.h"
#include "ui/pages/BaseWindow.h"

/// The hand that shows players what to tap or to drag. Its object lies at the finger's tip.
class GuideHand final : public BaseWindow {
public:
    /// How far up players have to drag a skill, in page units.
    static constexpr float DragLength = 800.0f;

    /// Points at the target from its lower right, or from the left where there is no room. With
    /// `isBubbleBelow`, the hand lies flat, so that it doesn't cover the bubble.
    void PointAt(const Rect& target, bool isBubbleBelow);
    /// Slides up from `start`, again and again.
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
