#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"

class RectTransform;
class Widget;

/// How a movement starts and ends. In: slow start, Out: slow end. Back overshoots, Elastic swings, Bounce
/// drops.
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
template <>
inline constexpr auto EnumNames<Easing> = std::to_array<EnumName<Easing>>({{Easing::Linear, "Linear"},
                                                                           {Easing::InSine, "InSine"},
                                                                           {Easing::OutSine, "OutSine"},
                                                                           {Easing::InOutSine, "InOutSine"},
                                                                           {Easing::InQuad, "InQuad"},
                                                                           {Easing::OutQuad, "OutQuad"},
                                                                           {Easing::InOutQuad, "InOutQuad"},
                                                                           {Easing::InCubic, "InCubic"},
                                                                           {Easing::OutCubic, "OutCubic"},
                                                                           {Easing::InOutCubic, "InOutCubic"},
                                                                           {Easing::InBack, "InBack"},
                                                                           {Easing::OutBack, "OutBack"},
                                                                           {Easing::InOutBack, "InOutBack"},
                                                                           {Easing::OutElastic, "OutElastic"},
                                                                           {Easing::OutBounce, "OutBounce"}});

/// Where a movement is after the share `t` (0 to 1) of its time.
float EasedShare(Easing easing, float t);

// Values that run to a target over time, after the frame's routines and tasks:
//
//     MoveTo(coin, counter.Position(), 0.5f).Ease(Easing::InOutQuad).Delay(0.2f).OnDone([&] { ... });
//     co_await FadeTo(*image, 0.0f, 1.0f).InRealTime();
//
// A tween ends silently when its target is destroyed or recycled. One that was killed or replaced never
// reports completion.

struct TweenState;

/// A running tween. Copies mean the same one; dropping them lets it run on.
class Tween {
public:
    Tween() = default;

    Tween& Ease(Easing easing);
    /// A curve from 0 to 1 over a time of 1.
    Tween& Ease(Curve curve);
    Tween& Delay(float seconds);
    /// How often it runs in all; -1 for ever. `backAndForth`: every second run goes backwards.
    Tween& Loops(int count, bool backAndForth = false);
    /// Not slowed by pause or battle speed.
    Tween& InRealTime();
    /// Each call adds one more listener.
    Tween& OnDone(std::function<void()> call);
    /// Called whenever the value has changed.
    Tween& OnStep(std::function<void()> call);

    bool IsRunning() const;
    /// Stays where it is and reports nothing.
    void Kill();
    /// Jumps to the end and reports it.
    void Complete();
    void SetPaused(bool paused);

    /// Waits until it has ended, in whichever way.
    Task<> Ended() const;
    auto operator co_await() const { return Ended().operator co_await(); }

private:
    friend struct TweenState;
    explicit Tween(std::shared_ptr<TweenState> state) : state(std::move(state)) {}
    std::shared_ptr<TweenState> state;
};

/// The general form: `apply` gets 0 to 1 as eased; `begin` runs first, when the delay is over, and notes
/// where the movement starts. Ends with `owner`, if there is one.
Tween StartTween(const Referable* owner, float seconds, std::function<void(float)> apply,
                 std::function<void()> begin = {});

/// From one value to another: ValueTo(this, 0.0f, 100.0f, 0.5f, [this](float value) { ... });
template <class T>
Tween ValueTo(const Referable* owner, T from, T to, float seconds, std::function<void(T)> set) {
    return StartTween(owner, seconds, [from, to, set = std::move(set)](float t) {
        set(static_cast<T>(from + (to - from) * t));
    });
}

Tween MoveTo(Object& object, Vec2 worldPosition, float seconds);
Tween MoveLocalTo(Object& object, Vec2 localPosition, float seconds);
/// In page units, from the anchor.
Tween MoveAnchoredTo(RectTransform& rect, Vec2 position, float seconds);
Tween ResizeTo(RectTransform& rect, Vec2 sizeDelta, float seconds);
Tween ScaleTo(Object& object, Vec2 scale, float seconds);
inline Tween ScaleTo(Object& object, float scale, float seconds) {
    return ScaleTo(object, Vec2{scale, scale}, seconds);
}
/// By the way that the number says: from 0 to 720 are two turns.
Tween RotateTo(Object& object, float localDegrees, float seconds);
Tween ColorTo(Widget& widget, Color color, float seconds);
Tween FadeTo(Widget& widget, float alpha, float seconds);
/// Swings about where it is and comes back there.
Tween Shake(Object& object, Vec2 strength, float seconds, int swings = 10);

/// Ends, without a report, every tween whose target is this object, or a component of it.
void KillTweensOf(const Object& object);

/// One after another; what one leaves of a frame's time goes to the next. Ends silently when a target is
/// gone.
///     InSequence({ScaleTo(star, 1.2f, 0.1f), After(*this, 0.2f, playSound), Together({...})}).InRealTime();
Tween InSequence(std::vector<Tween> steps);
/// At the same time; ends with the longest.
Tween Together(std::vector<Tween> parts);
/// A pause, with something to do at its end.
Tween After(const Referable& owner, float seconds, std::function<void()> call = {});

/// Called by the frame loop, after routines and tasks.
void RunTweens();
void KillAllTweens();
