#include "ui/common/WaitView.h"

#include "engine/time/FrameTime.h"

void WaitView::OnShow() {
    waited = 0.0f;
    group->alpha = 0.0f;
}

void WaitView::OnFrame() {
    constexpr float hiddenSeconds = 0.3f, fadeSeconds = 0.15f;
    constexpr float wheelSpeed = 60.0f, smallWheelSpeed = 100.0f;  // degrees a second
    waited += Time().realDelta;
    group->alpha = Clamp01((waited - hiddenSeconds) / fadeSeconds);
    wheel->SetLocalRotation(-wheelSpeed * waited);
    wheel_small->SetLocalRotation(smallWheelSpeed * waited);
}
