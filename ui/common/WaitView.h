#pragma once

#include "engine/ui/Widget.h"
#include "ui/pages/BaseWindow.h"

/// Covers everything while the game waits for an answer. It stops all touches at once, but is only seen after
/// a moment, so that short waits don't flicker.
class WaitView final : public BaseWindow {
public:
    void OnShow() override;
    void OnFrame() override;

private:
    Ref<WidgetGroup> group;
    Ref<Object> wheel;
    Ref<Object> wheel_small;
    float waited = 0.0f;  // real time

    FIELDS(WaitView, group, wheel, wheel_small);
};
REGISTER_COMPONENT(WaitView);

/// Darkens everything and stops all touches.
class ShadeView final : public BaseWindow {
    FIELDS(ShadeView);
};
REGISTER_COMPONENT(ShadeView);
