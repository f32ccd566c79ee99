#include "meta/shop/goods/OfferClock.h"

#include <algorithm>
#include <cstdint>
#include <functional>
#include <utility>

#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "engine/system/Languages.h"
#include "engine/ui/Text.h"

void OfferClock::Run(TimeLeft newTimeLeft, std::function<void()> newOnEnd) {
    timeLeft = std::move(newTimeLeft);
    onEnd = std::move(newOnEnd);
    Print(std::max<std::int64_t>(timeLeft().count(), 0) / 1000);
}

void OfferClock::OnFrame() {
    if (!timeLeft) return;
    const std::int64_t left = std::max<std::int64_t>(timeLeft().count(), 0);
    if (left / 1000 != shownSeconds) Print(left / 1000);
    if (left == 0 && onEnd) std::exchange(onEnd, nullptr)();
}

void OfferClock::Print(std::int64_t seconds) {
    shownSeconds = seconds;
    const auto days = static_cast<int>(seconds / 86400), hours = static_cast<int>(seconds / 3600 % 24);
    Text& text = GetObject().Get<Text>();
    if (term.empty()) {
        const std::string time = TimerSvc::GetTimeStr(hours) + ":" + Tools::FormatTime(seconds * 1000);
        return text.SetText(warnsAtTheEnd && seconds < 60 ? "<color=#E23B54>" + time + "</color>" : time);
    }
    TextParameters parts;
    parts["D"] = std::to_string(days);
    parts["H"] = std::to_string(hours);
    parts["M"] = std::to_string(seconds / 60 % 60);
    parts["S"] = std::to_string(seconds % 60);
    text.SetText(Languages::Translate(days > 0 && !dayTerm.empty() ? dayTerm : term, parts));
}
