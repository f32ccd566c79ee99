#include "engine/ui/Newcomers.h"

#include <algorithm>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Irrevocable.h"

namespace {

constexpr double GuardSeconds = 0.5;
constexpr double PauseSeconds = 0.35;  // between two taps of a finger that has looked up
constexpr double LongestGuardSeconds = 1.5;
constexpr double HandSeconds = 0.9;      // between two taps of a hand that goes on with what it did before
constexpr double MostHandSeconds = 1.0;  // by which it can delay what is irrevocable
constexpr std::int64_t GuardFrames = 2;  // a slow device needs longer than the guard to draw them

/// Returns how long the element takes no presses because it can't be taken back.
double UnseenSeconds(const Object& element) {
    for (const Object* around = &element; around; around = around->Parent()) {
        const auto* mark = around->Find<Irrevocable>();
        if (mark && mark->IsEnabled()) return static_cast<double>(mark->unseenSeconds);
    }
    return 0.0;
}

struct Newcomer {
    Ref<Object> element;
    double since;  // real time, as the next
    double guardedUntil;
    std::int64_t firstFrame;
    double lastTap = 0.0;

    bool IsNew() const { return Time().realNow < guardedUntil || Time().frame <= firstFrame + GuardFrames; }
    bool IsUnseen(const Object& touched) const {
        const double seconds = UnseenSeconds(touched), longest = since + seconds + MostHandSeconds;
        return seconds > 0.0 && Time().realNow < std::clamp(lastTap + HandSeconds, since + seconds, longest);
    }
    bool Guards(const Object& touched) const {
        return element && touched.IsBelow(*element) && (IsNew() || IsUnseen(touched));
    }
};

/// Those that still exist. Each is there once.
std::vector<Newcomer>& Newcomers() {
    static std::vector<Newcomer> newcomers;
    return newcomers;
}

}  // namespace

void GuardNewcomer(Object& element) {
    std::erase_if(Newcomers(),
                  [&](const Newcomer& known) { return !known.element || known.element.Get() == &element; });
    const double now = Time().realNow;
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
        each.lastTap = Time().realNow;
        if (!each.IsNew()) continue;
        const double paused = std::min(Time().realNow + PauseSeconds, each.since + LongestGuardSeconds);
        each.guardedUntil = std::max(each.guardedUntil, paused);
    }
    return refuses;
}
