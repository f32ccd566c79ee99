#include "engine/ui/Newcomers.h"

#include <algorithm>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr double GuardSeconds = 0.5;
constexpr double PauseSeconds = 0.35;  // between two taps of a finger that has looked up
constexpr double LongestGuardSeconds = 1.5;

struct Newcomer {
    Ref<Object> element;
    double since;  // real time, as the next
    double guardedUntil;

    bool Guards(const Object& touched) const {
        return element && Time().realNow < guardedUntil && touched.IsBelow(*element);
    }
};

std::vector<Newcomer>& Newcomers() {
    static std::vector<Newcomer> newcomers;
    return newcomers;
}

}  // namespace

void GuardNewcomer(Object& element) {
    const double now = Time().realNow;
    std::erase_if(Newcomers(), [&](const Newcomer& known) {
        return !known.element || known.element.Get() == &element || known.guardedUntil <= now;
    });
    Newcomers().push_back({&element, now, now + GuardSeconds});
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
