#include "services/platform/DateText.h"

#include <cstdio>

#include "core/time/DeviceClock.h"
#include "engine/base/Numbers.h"

std::string DateText(LocalTime time) {
    using namespace std::chrono;
    const local_days day = floor<days>(time);
    const year_month_day date(day);
    const int second = static_cast<int>(floor<seconds>(time - day).count());
    char text[80];
    std::snprintf(text, sizeof(text), "%04d-%02u-%02u %02d:%02d:%02d", static_cast<int>(date.year()),
                  static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()), second / 3600,
                  second / 60 % 60, second % 60);
    return text;
}

std::optional<LocalTime> ReadDateText(const std::string& text) {
    using namespace std::chrono;
    int y = 0, m = 0, d = 0, hour = 0, minute = 0, second = 0;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &y, &m, &d, &hour, &minute, &second) != 6)
        return std::nullopt;
    const year_month_day date = year(y) / m / d;
    if (!date.ok()) return std::nullopt;
    return local_days(date) + hours(hour) + minutes(minute) + seconds(second);
}

LocalTime DeviceLocalTime() {
    return LocalTime(std::chrono::milliseconds(Truncate64(DeviceClock::LocalMilliseconds())));
}
