#pragma once

#include "core/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/ui/PointerEvents.h"

/// Has to be held for a while before it acts, in real time. What was held runs back when it is let go.
class ButtonHoldPress final : public Component, public PressHandler {
public:
    static constexpr float HOLDTIME = 5.0f;  // seconds

    float pressTime = 0.0f;  // held so far; its owner shows it
    CallBack<> onReach;

    void OnEnable() override;
    void OnPointerDown(const PointerEvent&) override { isPressing = true; }
    void OnPointerUp(const PointerEvent&) override { isPressing = false; }
    void OnFrame() override;

private:
    bool isPressing = false;
};

template <class Visitor>
void Describe(Visitor&, ButtonHoldPress&) {}
REGISTER_COMPONENT(ButtonHoldPress);
