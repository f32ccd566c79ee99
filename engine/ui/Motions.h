#pragma once

#include "engine/base/Registration.h"
#include "engine/time/Tween.h"

// Small movements that a template gives to an element. They run in real time, so that they go on while a
// battle is paused.

/// Grows to its full size whenever it appears, going a little too far.
class PopIn final : public Component {
public:
    float from = 0.9f;
    float seconds = 0.2f;
    float delay = 0.0f;
    bool keepsHeight = false;  // only the width grows, as a ribbon unrolls

    /// Shrinks it again before it is switched off.
    void Withdraw(float duration);

    void OnEnable() override;
    void OnDisable() override;

private:
    Vec2 FirstScale() const { return {from, keepsHeight ? 1.0f : from}; }

    Tween tween;

    FIELDS(PopIn, from, seconds, delay, keepsHeight);
};
REGISTER_COMPONENT(PopIn);

/// Slides to its place whenever it appears.
class SlideIn final : public Component {
public:
    Vec2 from{0.0f, -800.0f};  // where it starts, in page units from its place
    float seconds = 0.2f;
    float delay = 0.0f;

    /// Returns how far it still is from its place, in page units.
    Vec2 Way() const;

    void OnEnable() override;
    void OnDisable() override;

private:
    Vec2 place;
    Tween tween;

    FIELDS(SlideIn, from, seconds, delay);
};
REGISTER_COMPONENT(SlideIn);

/// Fades in whenever it appears. It works for a single widget, not for those below it.
class FadeIn final : public Component {
public:
    float seconds = 0.15f;

    void OnEnable() override;
    void OnDisable() override;

private:
    float alpha = 1.0f;
    Tween tween;

    FIELDS(FadeIn, seconds);
};
REGISTER_COMPONENT(FadeIn);

/// Grows and shrinks again in `seconds`, for ever.
class Pulse final : public Component {
public:
    float to = 1.04f;
    float seconds = 1.2f;

    void OnFrame() override;
    void OnDisable() override;

    FIELDS(Pulse, to, seconds);
};
REGISTER_COMPONENT(Pulse);

/// Leans to one side and the other in `seconds`, for ever.
class Rock final : public Component {
public:
    float degrees = 4.0f;
    float seconds = 2.0f;

    void OnFrame() override;

    FIELDS(Rock, degrees, seconds);
};
REGISTER_COMPONENT(Rock);

class Spin final : public Component {
public:
    float degreesPerSecond = -6.0f;

    void OnFrame() override;

    FIELDS(Spin, degreesPerSecond);
};
REGISTER_COMPONENT(Spin);
