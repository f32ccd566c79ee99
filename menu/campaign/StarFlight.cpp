#include "menu/campaign/StarFlight.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

void StarFlight::Begin(int count, const Object& from, Object& chest) {
    Stop();
    SetOnTheirWay(std::min(count, static_cast<int>(GetObject().ChildCount())));
    flyStarCor = FlyAll(&from, &chest);
}

Routine StarFlight::FlyAll(Ref<const Object> from, Ref<Object> chest) {
    const auto count = static_cast<std::size_t>(onTheirWay);
    co_await RealSeconds(secondsApart);
    for (std::size_t i = 0; i < count; ++i) {
        if (!from || !chest) co_return SetOnTheirWay(0);
        FlyOne(GetObject().Child(i), *from, *chest);
        co_await RealSeconds(secondsApart);
    }
    co_await RealSeconds(flightSeconds);
    onAllArrived();
}

void StarFlight::FlyOne(Object& star, const Object& from, Object& chest) {
    star.SetActive(true);
    star.SetPosition(from.Position());
    star.SetLocalScale({0.4f, 0.4f});
    ScaleTo(star, 1.0f, flightSeconds / 2.0f).Ease(Easing::OutBack).InRealTime();
    MoveTo(star, chest.Position(), flightSeconds)
        .Ease(Easing::InQuad)
        .InRealTime()
        .OnDone([this, &star, &chest] {
            star.SetActive(false);
            SetOnTheirWay(std::max(onTheirWay - 1, 0));
            chest.SetLocalScale({1.12f, 1.12f});
            ScaleTo(chest, 1.0f, 0.2f).InRealTime();
        });
}

void StarFlight::Stop() {
    flyStarCor.Stop();
    for (std::size_t i = 0; i < GetObject().ChildCount(); ++i) {
        Object& star = GetObject().Child(i);
        KillTweensOf(star);
        star.SetActive(false);
    }
    SetOnTheirWay(0);
}

void StarFlight::SetOnTheirWay(int count) {
    if (std::exchange(onTheirWay, count) != count) onCount();
}
