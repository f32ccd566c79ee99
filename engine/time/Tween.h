#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"

class RectTransform;
class Widget;

/// How a movement begins and ends. In begins slowly, Out ends slowly. Back goes too far and returns, Elastic
/// swings, Bounce bounces.
enum class Easing {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack,
    OutElastic,
    OutBounce
};
ENUM_NAMES(Easing, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
           InOutCubic, InBack, OutBack, InOutBack, OutElastic, OutBounce);

/// Returns how far a movement is when the share `t` of its time has passed. Both are 0 to 1.
float EasedShare(Easing easing, float t);

// Tweens move values to a target over time, after the frame's routines and tasks:
//
//     MoveTo(coin, counter.Position(), 0.5f).Ease(Easing::InOutQuad).Delay(0.2f).OnDone([&] { ... });
//     co_await FadeTo(*image, 0.0f, 1.0f).InRealTime();
//
// A tween ends when its target is destroyed or goes back to its pool. `OnDone` isn't called then, nor when
// the tween is killed.

struct TweenState;

/// A running tween. Copies stand for the same one. It runs on when all of them are gone.
class Tween {
public:
    Tween() = default;

    Tween& Ease(Easing easing);
    /// Sets a curve of your own, which leads from 0 to 1.
    Tween& Ease(Curve curve);
    Tween& Delay(float seconds);
    /// Sets how many times it runs in all; -1 is for ever. With `backAndForth`, every second run goes
    /// backwards.
    Tween& Loops(int count, bool backAndForth = false);
    /// Makes it ignore pause and battle speed.
    Tween& InRealTime();
    /// Calls a function at the end. Each use adds one more.
    Tween& OnDone(std::function<void()> call);

    bool IsRunning() const;
    /// Ends the movement where it is, without calling `OnDone`.
    void Kill();
    /// Jumps to the end and calls `OnDone`.
    void Complete();

    /// Waits until the tween has ended, in whatever way.
    Task<> Ended() const;
    auto operator co_await() const { return Ended().operator co_await(); }

private:
    friend struct TweenState;
    explicit Tween(std::shared_ptr<TweenState> state) : state(std::move(state)) {}
    std::shared_ptr<TweenState> state;
};

/// The general form. `apply` gets 0 to 1 after easing. `begin` runs first, when the delay is over, and notes
/// where the movement starts. The tween ends with `owner`, unless that is null.
Tween StartTween(const Referable* owner, float seconds, std::function<void(float)> apply,
                 std::function<void()> begin = {});

/// Moves from one value to another: ValueTo(this, 0.0f, 100.0f, 0.5f, [this](float value) { ... });
template <class T>
Tween ValueTo(const Referable* owner, T from, T to, float seconds, std::function<void(T)> set) {
    return StartTween(owner, seconds, [from, to, set = std::move(set)](float t) {
        set(static_cast<T>(from + (to - from) * t));
    });
}

Tween MoveTo(Object& object, Vec2 worldPosition, float seconds);
Tween MoveLocalTo(Object& object, Vec2 localPosition, float seconds);
/// `position` is in page units, from the anchor.
Tween MoveAnchoredTo(RectTransform& rect, Vec2 position, float seconds);
Tween ResizeTo(RectTransform& rect, Vec2 sizeDelta, float seconds);
Tween ScaleTo(Object& object, Vec2 scale, float seconds);
inline Tween ScaleTo(Object& object, float scale, float seconds) {
    return ScaleTo(object, Vec2{scale, scale}, seconds);
}
/// Turns by as many degrees as the numbers say: from 0 to 720 are two turns.
Tween RotateTo(Object& object, float localDegrees, float seconds);
Tween ColorTo(Widget& widget, Color color, float seconds);
Tween FadeTo(Widget& widget, float alpha, float seconds);
/// Swings the object about its place, and ends there.
Tween Shake(Object& object, Vec2 strength, float seconds, int swings = 10);

/// Ends every tween that moves this object or a component of it, without calling `OnDone`.
void KillTweensOf(const Object& object);

/// Runs tweens one after another. What one leaves of a frame's time goes to the next. The whole ends, without
/// calling `OnDone`, when a target is gone.
///     InSequence({ScaleTo(star, 1.2f, 0.1f), After(*this, 0.2f, playSound), Together({...})}).InRealTime();
Tween InSequence(std::vector<Tween> steps);
/// Runs tweens at the same time. The whole ends with the longest.
Tween Together(std::vector<Tween> parts);
/// Waits, then calls a function.
Tween After(const Referable& owner, float seconds, std::function<void()> call = {});

/// Called by the frame loop, after routines and tasks.
void RunTweens();
void KillAllTweens();
