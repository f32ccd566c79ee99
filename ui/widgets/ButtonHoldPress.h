#pragma once

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/ui/PointerEvents.h"

/// A button that must be held for a while, in real time, before it acts. When players let go, the time runs
/// back.
class ButtonHoldPress final : public Component, public PressHandler {
public:
    static constexpr float HOLDTIME = 5.0f;  // seconds

    float pressTime = 0.0f;  // how long it was held so far; its owner shows this
    CallBack<> onReach;

    void OnEnable() override;
    void OnPointerDown(const PointerEvent&) override { isPressing = true; }
    void OnPointerUp(const PointerEvent&) override { isPressing = false; }
    void OnFrame() override;

private:
    bool isPressing = false;

    FIELDS(ButtonHoldPress);
};
REGISTER_COMPONENT(ButtonHoldPress);
