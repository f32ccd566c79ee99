#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"
#include "engine/time/Tasks.h"

/// Stars that fly from a level into a chest, one after the other. They are its object's children.
class StarFlight final : public Component {
public:
    void Begin(int count, const Object& from, Object& chest);
    /// Those that are on their way count as arrived.
    void Stop();
    int OnTheirWay() const { return onTheirWay; }

    /// `OnTheirWay` has changed.
    Signal<> onCount;
    /// Not after `Stop`.
    Signal<> onAllArrived;

    void OnDisable() override { Stop(); }

private:
    Routine FlyAll(Ref<const Object> from, Ref<Object> chest);
    void FlyOne(Object& star, const Object& from, Object& chest);
    void SetOnTheirWay(int count);

    Routine flyStarCor;
    int onTheirWay = 0;

    float secondsApart = 0.3f;
    float flightSeconds = 0.7f;

    FIELDS(StarFlight, secondsApart, flightSeconds);
};
REGISTER_COMPONENT(StarFlight);
