#include "engine/ui/Newcomers.h"

#include <algorithm>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr double GuardSeconds = 0.5;
constexpr double PauseSeconds = 0.35;  // between two taps of a finger that has looked up
constexpr double LongestGuardSeconds = 1.5;
constexpr std::int64_t GuardFrames = 2;  // a slow device needs longer than the guard to draw them

struct Newcomer {
    Ref<Object> element;
    double since;  // real time, as the next
    double guardedUntil;
    std::int64_t firstFrame;

    bool IsOver() const { return Time().realNow >= guardedUntil && Time().frame > firstFrame + GuardFrames; }
    bool Guards(const Object& touched) const { return element && !IsOver() && touched.IsBelow(*element); }
};

std::vector<Newcomer>& Newcomers() {
    static std::vector<Newcomer> newcomers;
    return newcomers;
}

}  // namespace

void GuardNewcomer(Object& element) {
    const double now = Time().realNow;
    std::erase_if(Newcomers(), [&](const Newcomer& known) {
        return !known.element || known.element.Get() == &element || known.IsOver();
    });
    Newcomers().push_back({&element, now, now + GuardSeconds, Time().frame});
}

bool IsGuarded(const Object& element) {
    return std::ranges::any_of(Newcomers(), [&](const Newcomer& each) { return each.Guards(element); });
}

bool RefusesPress(const Object& element) {
    bool refuses = false;
    for (Newcomer& each : Newcomers()) {
        if (!each.Guards(element)) continue;
        refuses = true;
        const double paused = std::min(Time().realNow + PauseSeconds, each.since + LongestGuardSeconds);
        each.guardedUntil = std::max(each.guardedUntil, paused);
    }
    return refuses;
}
