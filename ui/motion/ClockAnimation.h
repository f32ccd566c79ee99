#pragma once

#include "engine/base/Registration.h"

/// Turns the hands of a clock.
class ClockAnimation final : public Component {
public:
    Ref<Object> longNeedle;
    Ref<Object> shortNeedle;
    float longSpeed = 0.0f;  // degrees a second, clockwise
    float shortSpeed = 0.0f;

    void OnFrame() override;

    FIELDS(ClockAnimation, longNeedle, shortNeedle, longSpeed, shortSpeed);
};
REGISTER_COMPONENT(ClockAnimation);
