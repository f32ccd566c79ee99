/*
 * Moves, scales, turns or fades an element in one of two ways. Entrances set the starting state in
 * OnEnable and leave the rest to a tween, which OnDisable kills before it restores the resting
 * state. Endless movements compute their state in OnFrame.
 */
#include "engine/ui/Motions.h"

#include <cmath>

#include "engine/time/FrameTime.h"
#include "engine/ui/Widget.h"

void PopIn::OnEnable() {
    GetObject().SetLocalScale(FirstScale());
    tween = ScaleTo(GetObject(), 1.0f, seconds).Delay(delay).Ease(Easing::OutBack).InRealTime();
}

void PopIn::Withdraw(float duration) {
    ScaleTo(GetObject(), FirstScale(), duration).InRealTime();
}

void PopIn::OnDisable() {
    tween.Kill();
    GetObject().SetLocalScale({1.0f, 1.0f});
}

Vec2 SlideIn::Way() const {
    return GetObject().Rect()->AnchoredPosition() - place;
}

void SlideIn::OnEnable() {
    RectTransform& rect = *GetObject().Rect();
    // Read before the element is moved away. OnDisable puts it back, or a slide stopped halfway
    // would make that spot the place for the next one.
    place = rect.AnchoredPosition();
    rect.SetAnchoredPosition(place + from);
    tween = MoveAnchoredTo(rect, place, seconds).Delay(delay).Ease(Easing::OutCubic).InRealTime();
}

void SlideIn::OnDisable() {
    tween.Kill();
    GetObject().Rect()->SetAnchoredPosition(place);
}

void FadeIn::OnEnable() {
    auto* widget = GetObject().Find<Widget>();
    if (!widget) return;
    alpha = widget->color.a;
    widget->color.a = 0.0f;
    tween = FadeTo(*widget, alpha, seconds).InRealTime();
}

void FadeIn::OnDisable() {
    tween.Kill();
    if (auto* widget = GetObject().Find<Widget>()) widget->color.a = alpha;
}

void Pulse::OnFrame() {
    // The remainder is taken in double, before the cast to float, so the movement stays smooth
    // however long the clock has run. With 1.2 seconds, the scale is 1 at 0, `to` at 0.6 and 1
    // again at 1.2.
    const double turn = std::fmod(Time().realNow, seconds) / seconds * 2.0 * Pi;
    const float scale = 1.0f + (to - 1.0f) * (0.5f - 0.5f * static_cast<float>(std::cos(turn)));
    GetObject().SetLocalScale({scale, scale});
}

void Pulse::OnDisable() {
    GetObject().SetLocalScale({1.0f, 1.0f});
}

void Rock::OnFrame() {
    // Each row leans a little later than the one above it.
    const auto lateness = static_cast<double>(GetObject().Parent()->SiblingIndex());
    const double turn = std::fmod(Time().realNow, seconds) / seconds * 2.0 * Pi - 2.0 * lateness;
    GetObject().SetLocalRotation(degrees * static_cast<float>(std::sin(turn)));
}

void Spin::OnFrame() {
    GetObject().SetLocalRotation(
        std::fmod(GetObject().LocalRotation() + degreesPerSecond * Time().realDelta, 360.0f));
}
