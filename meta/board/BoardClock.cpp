#include "meta/board/BoardClock.h"

#include <chrono>

#include "core/time/TimeLeft.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/BoardSeason.h"

namespace {

constexpr std::int64_t DaysOfAWeek = 7, SecondsOfADay = 86'400;

/// Returns -1 outside of the season.
std::int64_t SeasonSecondsLeft() {
    const std::optional<BoardSeason::Times> times = BoardSeason::FindTimes();
    return times ? std::chrono::floor<std::chrono::seconds>(times->left).count() : -1;
}

}  // namespace

void BoardClock::OnFrame() {
    if (SeasonSecondsLeft() != shownSeconds) Print();
}

void BoardClock::Print() {
    shownSeconds = SeasonSecondsLeft();
    GetObject().Get<Text>().SetText(TimeText(kind));
}

std::string BoardClock::TimeText(BoardClockKind kind) {
    const std::optional<BoardSeason::Times> times = BoardSeason::FindTimes();
    if (!times) return "TimeOut";
    const std::int64_t seconds = SeasonSecondsLeft();
    const std::int64_t daysPassed = std::chrono::floor<std::chrono::days>(times->passed).count();
    const std::int64_t days =
        kind == BoardClockKind::Season ? seconds / SecondsOfADay : seconds / SecondsOfADay % DaysOfAWeek;
    TextParameters parts = TimeLeft::Parts(days * SecondsOfADay + seconds % SecondsOfADay);
    parts["W"] = std::to_string(daysPassed / DaysOfAWeek + 1);
    switch (kind) {
        case BoardClockKind::Season:
            return Languages::Translate(days == 0 ? "MonopolyHourTime" : "MonopolyDayTime", parts);
        case BoardClockKind::Week:
            return Languages::Translate(days == 0 ? "MonopolyWeekHourTime" : "MonopolyWeekDayTime", parts);
        case BoardClockKind::Shop:
            return Languages::Translate(days == 0 ? "MonopolyShopHourTime" : "MonopolyShopDayTime", parts);
    }
    return {};
}
