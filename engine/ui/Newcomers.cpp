#include "engine/ui/Newcomers.h"

#include <algorithm>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr double GuardSeconds = 0.5;

struct Newcomer {
    Ref<Object> element;
    double guardedUntil;  // real time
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
    Newcomers().push_back({&element, now + GuardSeconds});
}

bool IsGuarded(const Object& element) {
    return std::ranges::any_of(Newcomers(), [&element](const Newcomer& known) {
        return known.element && Time().realNow < known.guardedUntil && element.IsBelow(*known.element);
    });
}
