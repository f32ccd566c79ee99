#include "engine/time/Tween.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <variant>

#include "engine/scene/Guarded.h"
#include "engine/ui/Widget.h"

namespace {

enum class TweenShape { Value, Sequence, Together };

}  // namespace

struct TweenState {
    TweenShape shape = TweenShape::Value;
    std::optional<Ref<const Referable>> owner;
    std::function<void(float)> apply;
    std::function<void()> begin;
    std::vector<std::shared_ptr<TweenState>> parts;
    std::variant<Easing, Curve> easing = Easing::Linear;
    std::vector<std::function<void()>> onDone;
    float delay = 0.0f;
    float seconds = 0.0f;
    int runs = 1;
    bool isBackAndForth = false;
    bool isRealTime = false;
    bool isPart = false;  // the tween that it is a part of moves it on

    std::int64_t firstFrame = 0;
    float time = 0.0f;  // since the running round began, the delay included
    int run = 0;
    std::size_t part = 0;
    bool hasBegun = false;
    bool isOver = false;
    bool isKilled = false;

    static const std::shared_ptr<TweenState>& Of(const Tween& tween) { return tween.state; }
    static Tween Start(std::shared_ptr<TweenState> state);
    static Tween Group(TweenShape shape, const std::vector<Tween>& tweens);

    bool IsOrphaned() const { return owner && !*owner; }
    /// Returns whether this tween, or a part of it, moves the object or one of its components.
    bool BelongsTo(const Object& object) const {
        const Referable* target = owner ? owner->Get() : nullptr;
        const auto* component = dynamic_cast<const Component*>(target);
        return target == &object || (component && &component->GetObject() == &object) ||
               std::ranges::any_of(parts, [&](const auto& each) { return each->BelongsTo(object); });
    }

    /// Moves the tween on. Returns the time that was left over when it reached its end; nothing while it
    /// still runs.
    std::optional<float> Advance(float delta) {
        if (isOver) return delta;
        if (IsOrphaned()) {
            Kill();
            return std::nullopt;
        }
        time += delta;
        if (time < delay) return std::nullopt;
        if (!hasBegun) {
            hasBegun = true;
            if (begin) begin();
        }
        const std::optional<float> rest = shape == TweenShape::Value ? AdvanceValue() : AdvanceParts(delta);
        if (!rest || isKilled || IsOrphaned()) return std::nullopt;
        Finish();
        return *rest;
    }

    std::optional<float> AdvanceValue() {
        while (time - delay >= seconds) {
            ++run;
            if (run == runs || seconds <= 0.0f) {
                Apply(isBackAndForth && run % 2 == 0 ? 0.0f : 1.0f);
                return time - delay - seconds;
            }
            time -= seconds;
        }
        const float share = (time - delay) / seconds;
        Apply(isBackAndForth && run % 2 == 1 ? 1.0f - share : share);
        return std::nullopt;
    }

    std::optional<float> AdvanceParts(float delta) {
        float rest = std::min(delta, time - delay);
        while (true) {
            const std::optional<float> left =
                shape == TweenShape::Sequence ? AdvanceInTurn(rest) : AdvanceTogether(rest);
            if (!left || isKilled) return std::nullopt;
            ++run;
            if (run == runs || (runs < 0 && *left >= rest)) return left;
            rest = *left;
            for (const auto& state : parts)
                state->Rewind();
            part = 0;
        }
    }

    std::optional<float> AdvanceInTurn(float rest) {
        for (; part < parts.size(); ++part) {
            const std::optional<float> left = AdvancePart(*parts[part], rest);
            if (!left || isKilled) return std::nullopt;
            rest = *left;
        }
        return rest;
    }

    std::optional<float> AdvanceTogether(float rest) {
        std::optional<float> least = rest;
        for (const auto& state : parts) {
            const std::optional<float> left = AdvancePart(*state, rest);
            if (isKilled) return std::nullopt;
            least = left && least ? std::optional(std::min(*left, *least)) : std::nullopt;
        }
        return least;
    }

    std::optional<float> AdvancePart(TweenState& state, float rest) {
        const std::optional<float> left = state.Advance(rest);
        if (state.isKilled) Kill();  // the following parts would work on things that are gone
        return left;
    }

    void Apply(float share) {
        if (!apply) return;
        apply(std::holds_alternative<Easing>(easing) ? EasedShare(std::get<Easing>(easing), share)
                                                     : std::get<Curve>(easing).At(share));
    }

    void Rewind() {
        isOver = false;
        time = 0.0f;
        run = 0;
        part = 0;
        for (const auto& state : parts)
            state->Rewind();
    }

    void Finish() {
        isOver = true;
        const auto calls = onDone;  // a listener may start the tween anew, or destroy its owner
        for (const auto& call : calls) {
            if (!isKilled && !IsOrphaned()) call();
        }
    }

    void Kill() {
        if (isOver && !isPart) return;
        isOver = isKilled = true;
        for (const auto& state : parts)
            state->Kill();
    }

    void Complete() {
        if (isOver) return;
        if (!hasBegun && begin) begin();
        hasBegun = true;
        for (const auto& state : parts) {
            state->Complete();
            if (isKilled) return;
        }
        Apply(isBackAndForth && runs % 2 == 0 ? 0.0f : 1.0f);
        Finish();
    }
};

namespace {

std::vector<std::shared_ptr<TweenState>>& Running() {
    static auto* running = new std::vector<std::shared_ptr<TweenState>>;
    return *running;
}

float BounceOut(float t) {
    constexpr float steepness = 7.5625f, step = 2.75f;
    if (t < 1.0f / step) return steepness * t * t;
    for (const auto& [middle, floor] : {std::pair{1.5f, 0.75f}, {2.25f, 0.9375f}, {2.625f, 0.984375f}}) {
        if (t < (middle == 1.5f ? 2.0f : middle == 2.25f ? 2.5f : 2.75f) / step) {
            t -= middle / step;
            return steepness * t * t + floor;
        }
    }
    return 1.0f;
}

template <class Curve>
float InOut(float t, Curve in) {
    return t < 0.5f ? in(2.0f * t) * 0.5f : 1.0f - in(2.0f - 2.0f * t) * 0.5f;
}

}  // namespace

float EasedShare(Easing easing, float t) {
    const auto sine = [](float x) { return 1.0f - std::cos(x * Pi * 0.5f); };
    const auto quad = [](float x) { return x * x; };
    const auto cubic = [](float x) { return x * x * x; };
    const auto back = [](float x) { return x * x * (2.70158f * x - 1.70158f); };
    if (t <= 0.0f || t >= 1.0f) return Clamp01(t);
    switch (easing) {
        case Easing::Linear:
            return t;
        case Easing::InSine:
            return sine(t);
        case Easing::OutSine:
            return 1.0f - sine(1.0f - t);
        case Easing::InOutSine:
            return 0.5f - 0.5f * std::cos(Pi * t);
        case Easing::InQuad:
            return quad(t);
        case Easing::OutQuad:
            return 1.0f - quad(1.0f - t);
        case Easing::InOutQuad:
            return InOut(t, quad);
        case Easing::InCubic:
            return cubic(t);
        case Easing::OutCubic:
            return 1.0f - cubic(1.0f - t);
        case Easing::InOutCubic:
            return InOut(t, cubic);
        case Easing::InBack:
            return back(t);
        case Easing::OutBack:
            return 1.0f - back(1.0f - t);
        case Easing::InOutBack:
            return InOut(t, back);
        case Easing::OutElastic:
            return std::pow(2.0f, -10.0f * t) * std::sin((10.0f * t - 0.75f) * Pi * 2.0f / 3.0f) + 1.0f;
        case Easing::OutBounce:
            return BounceOut(t);
    }
    return t;
}

// ---- Tween

Tween TweenState::Start(std::shared_ptr<TweenState> state) {
    state->firstFrame = Time().frame;
    Running().push_back(state);
    return Tween(std::move(state));
}

Tween TweenState::Group(TweenShape shape, const std::vector<Tween>& tweens) {
    auto group = std::make_shared<TweenState>();
    group->shape = shape;
    for (const Tween& tween : tweens) {
        if (!tween.state) continue;
        tween.state->isPart = true;
        group->parts.push_back(tween.state);
    }
    return Start(std::move(group));
}

Tween& Tween::Ease(Easing easing) {
    state->easing = easing;
    return *this;
}

Tween& Tween::Ease(Curve curve) {
    state->easing = std::move(curve);
    return *this;
}

Tween& Tween::Delay(float seconds) {
    state->delay = seconds;
    return *this;
}

Tween& Tween::Loops(int count, bool backAndForth) {
    state->runs = count;
    state->isBackAndForth = backAndForth;
    return *this;
}

Tween& Tween::InRealTime() {
    state->isRealTime = true;
    return *this;
}

Tween& Tween::OnDone(std::function<void()> call) {
    state->onDone.push_back(std::move(call));
    return *this;
}

bool Tween::IsRunning() const {
    return state && !state->isOver && !state->IsOrphaned();
}

void Tween::Kill() {
    if (state) state->Kill();
}

void Tween::Complete() {
    if (IsRunning()) state->Complete();
}

Task<> Tween::Ended() const {
    const Tween tween = *this;
    co_await Until([&] { return !tween.IsRunning(); });
}

// ---- Kinds of tweens

Tween StartTween(const Referable* owner, float seconds, std::function<void(float)> apply,
                 std::function<void()> begin) {
    auto state = std::make_shared<TweenState>();
    if (owner) state->owner = Ref(owner);
    state->seconds = seconds;
    state->apply = std::move(apply);
    state->begin = std::move(begin);
    return TweenState::Start(std::move(state));
}

namespace {

/// Moves a value from what `get` returns when the movement begins. The target is safe to use in every call,
/// because the tween ends with it.
template <class Target, class Value>
Tween RunTo(Target& target, Value to, float seconds, Value (*get)(const Target&),
            void (*set)(Target&, Value)) {
    const auto from = std::make_shared<Value>();
    return StartTween(
        &target, seconds, [=, &target](float t) { set(target, Lerp(*from, to, t)); },
        [=, &target] { *from = get(target); });
}

}  // namespace

Tween MoveTo(Object& object, Vec2 worldPosition, float seconds) {
    return RunTo<Object, Vec2>(
        object, worldPosition, seconds, [](const Object& o) { return o.Position(); },
        [](Object& o, Vec2 value) { o.SetPosition(value); });
}

Tween MoveLocalTo(Object& object, Vec2 localPosition, float seconds) {
    return RunTo<Object, Vec2>(
        object, localPosition, seconds, [](const Object& o) { return o.LocalPosition(); },
        [](Object& o, Vec2 value) { o.SetLocalPosition(value); });
}

Tween MoveAnchoredTo(RectTransform& rect, Vec2 position, float seconds) {
    return RunTo<RectTransform, Vec2>(
        rect, position, seconds, [](const RectTransform& r) { return r.AnchoredPosition(); },
        [](RectTransform& r, Vec2 value) { r.SetAnchoredPosition(value); });
}

Tween ResizeTo(RectTransform& rect, Vec2 sizeDelta, float seconds) {
    return RunTo<RectTransform, Vec2>(
        rect, sizeDelta, seconds, [](const RectTransform& r) { return r.SizeDelta(); },
        [](RectTransform& r, Vec2 value) { r.SetSizeDelta(value); });
}

Tween ScaleTo(Object& object, Vec2 scale, float seconds) {
    return RunTo<Object, Vec2>(
        object, scale, seconds, [](const Object& o) { return o.LocalScale(); },
        [](Object& o, Vec2 value) { o.SetLocalScale(value); });
}

Tween RotateTo(Object& object, float localDegrees, float seconds) {
    return RunTo<Object, float>(
        object, localDegrees, seconds, [](const Object& o) { return o.LocalRotation(); },
        [](Object& o, float value) { o.SetLocalRotation(value); });
}

Tween ColorTo(Widget& widget, Color color, float seconds) {
    return RunTo<Widget, Color>(
        widget, color, seconds, [](const Widget& w) { return w.color; },
        [](Widget& w, Color value) { w.color = value; });
}

Tween FadeTo(Widget& widget, float alpha, float seconds) {
    return RunTo<Widget, float>(
        widget, alpha, seconds, [](const Widget& w) { return w.color.a; },
        [](Widget& w, float value) { w.color.a = value; });
}

Tween Shake(Object& object, Vec2 strength, float seconds, int swings) {
    const auto rest = std::make_shared<Vec2>();
    return StartTween(
        &object, seconds,
        [=, &object](float t) {
            const float swing = std::sin(t * Pi * static_cast<float>(swings)) * (1.0f - t);
            object.SetLocalPosition(t >= 1.0f ? *rest : *rest + strength * swing);
        },
        [=, &object] { *rest = object.LocalPosition(); });
}

Tween InSequence(std::vector<Tween> steps) {
    return TweenState::Group(TweenShape::Sequence, steps);
}

Tween Together(std::vector<Tween> parts) {
    return TweenState::Group(TweenShape::Together, parts);
}

Tween After(const Referable& owner, float seconds, std::function<void()> call) {
    Tween tween = StartTween(&owner, seconds, {}, {});
    if (call) tween.OnDone(std::move(call));
    return tween;
}

// ---- All tweens

void RunTweens() {
    auto& running = Running();
    const std::size_t count = running.size();
    for (std::size_t i = 0; i < count; ++i) {
        const std::shared_ptr<TweenState> state = running[i];  // keeps it alive while others are added
        if (state->isOver || state->isPart || state->firstFrame == Time().frame) continue;
        const float seconds = state->isRealTime ? Time().realDelta : Time().delta;
        if (!CallGuarded("a tween", [&] { state->Advance(seconds); })) state->Kill();
    }
    std::erase_if(running, [](const auto& state) { return state->isOver || state->isPart; });
}

void KillTweensOf(const Object& object) {
    for (const auto& state : std::vector(Running())) {
        if (state->BelongsTo(object)) state->Kill();
    }
}

void KillAllTweens() {
    for (const auto& state : Running())
        state->Kill();
    Running().clear();
}
