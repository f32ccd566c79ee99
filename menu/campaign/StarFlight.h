#pragma once

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"
#include "engine/time/Tasks.h"

/// Lets stars fly from a level into a chest, one after the other. The stars are the children of its object.
class StarFlight final : public Component {
public:
    void Begin(int count, const Object& from, Object& chest);
    /// Ends the flight. The stars that are still on their way count as arrived.
    void Stop();
    int OnTheirWay() const { return onTheirWay; }

    /// Sent when `OnTheirWay` has changed.
    CallBack<> onCount;
    /// Sent when the last star has arrived, but not after `Stop`.
    CallBack<> onAllArrived;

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
