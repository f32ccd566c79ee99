#pragma once

#include "engine/base/Registration.h"
#include "engine/time/Tween.h"

// Small movements that a template gives to an element. They run in real time, so that a paused battle doesn't
// stop them.

/// Grows to its size whenever it appears, with a small overshoot.
class PopIn final : public Component {
public:
    float from = 0.9f;
    float seconds = 0.2f;
    float delay = 0.0f;

    void OnEnable() override;
    void OnDisable() override;

private:
    Tween tween;
};

template <class Visitor>
void Describe(Visitor& visitor, PopIn& motion) {
    visitor("from", motion.from);
    visitor("seconds", motion.seconds);
    visitor("delay", motion.delay);
}
REGISTER_COMPONENT(PopIn);

/// Breathes: there and back in `seconds`.
class Pulse final : public Component {
public:
    float to = 1.04f;
    float seconds = 1.2f;

    void OnFrame() override;
    void OnDisable() override;
};

template <class Visitor>
void Describe(Visitor& visitor, Pulse& motion) {
    visitor("to", motion.to);
    visitor("seconds", motion.seconds);
}
REGISTER_COMPONENT(Pulse);

class Spin final : public Component {
public:
    float degreesPerSecond = -6.0f;

    void OnFrame() override;
};

template <class Visitor>
void Describe(Visitor& visitor, Spin& motion) {
    visitor("degreesPerSecond", motion.degreesPerSecond);
}
REGISTER_COMPONENT(Spin);
