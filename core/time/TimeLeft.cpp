#include "core/time/TimeLeft.h"

#include "core/time/KvTimer.h"

namespace {

constexpr std::int64_t SecondsOfADay = 86'400;

}  // namespace

TextParameters TimeLeft::Parts(std::int64_t seconds) {
    const auto twoDigits = [](std::int64_t number) { return KvTimer::GetTimeStr(static_cast<int>(number)); };
    TextParameters parts;
    parts["D"] = twoDigits(seconds / SecondsOfADay);
    parts["H"] = twoDigits(seconds / 3600 % 24);
    parts["M"] = twoDigits(seconds / 60 % 60);
    parts["S"] = twoDigits(seconds % 60);
    return parts;
}

std::string TimeLeft::Text(std::int64_t seconds) {
    return seconds < SecondsOfADay ? Clock(seconds) : Languages::Translate("Time_Days", Parts(seconds));
}

std::string TimeLeft::Clock(std::int64_t seconds) {
    TextParameters parts = Parts(seconds);
    return parts["H"] + ":" + parts["M"] + ":" + parts["S"];
}
