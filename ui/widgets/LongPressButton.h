#pragma once

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/ui/PointerEvents.h"

/// A button that acts again and again while it is held, in game time.
class LongPressButton final : public Component, public PressHandler, public HoverHandler {
public:
    bool invokeOnce = false;
    float interval = 0.1f;  // seconds between two calls, and before the first
    CallBack<> OnPress;
    CallBack<> OnRelease;

    void OnEnable() override { isPointerDown = hadInvoke = false; }
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent&) override { Release(); }
    void OnPointerExit(const PointerEvent&) override { Release(); }
    void OnFrame() override;

private:
    void Release();

    bool isPointerDown = false;
    bool hadInvoke = false;
    double recordTime = 0.0;

    FIELDS(LongPressButton, invokeOnce, interval);
};
REGISTER_COMPONENT(LongPressButton);
