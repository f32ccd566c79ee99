#include "ui/widgets/LongPressButton.h"

#include "engine/time/FrameTime.h"

void LongPressButton::OnPointerDown(const PointerEvent&) {
    isPointerDown = true;
    recordTime = Time().now;
}

void LongPressButton::Release() {
    if (!isPointerDown) return;
    isPointerDown = false;
    hadInvoke = false;
    OnRelease();
}

void LongPressButton::OnFrame() {
    if (!isPointerDown || (invokeOnce && hadInvoke) || Time().now - recordTime <= interval) return;
    hadInvoke = true;
    recordTime = Time().now;
    OnPress();
}
