#include "meta/shop/goods/OfferClock.h"

#include <algorithm>
#include <cstdint>
#include <functional>
#include <utility>

#include "core/time/TimeLeft.h"
#include "engine/system/Languages.h"
#include "engine/ui/Text.h"

void OfferClock::Run(Left newLeft, std::function<void()> newOnEnd) {
    left = std::move(newLeft);
    onEnd = std::move(newOnEnd);
    Print(std::max<std::int64_t>(left().count(), 0) / 1000);
}

void OfferClock::OnFrame() {
    if (!left) return;
    const std::int64_t milliseconds = std::max<std::int64_t>(left().count(), 0);
    if (milliseconds / 1000 != shownSeconds) Print(milliseconds / 1000);
    if (milliseconds == 0 && onEnd) std::exchange(onEnd, nullptr)();
}

void OfferClock::Print(std::int64_t seconds) {
    shownSeconds = seconds;
    if (seconds == 0 && !dayTerm.empty()) return GetObject().Get<Text>().SetTerm("TimeOut");
    const bool hasDays = seconds >= 86'400 && !dayTerm.empty();
    const std::string& shown = hasDays ? dayTerm : term;
    const std::string time =
        shown.empty() ? TimeLeft::Text(seconds) : Languages::Translate(shown, TimeLeft::Parts(seconds));
    const bool isUrgent = warnsAtTheEnd && seconds < 60;
    GetObject().Get<Text>().SetText(isUrgent ? "<color=red>" + time + "</color>" : time);
}
