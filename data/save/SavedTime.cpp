#include "data/save/SavedTime.h"

#include <cstdio>

#include "core/time/DeviceClock.h"
#include "engine/base/Json.h"

using namespace std::chrono;

SavedTime::SavedTime(LocalTime time) : time(time) {
    const double offset = DeviceClock::LocalOffsetMilliseconds(DeviceClock::UtcMilliseconds());
    aheadOfUtc = duration_cast<minutes>(duration<double, std::milli>(offset));
}

void to_json(Json& json, const SavedTime& saved) {
    const local_days day = floor<days>(saved.time);
    const year_month_day date(day);
    const hh_mm_ss clock(saved.time - day);
    char text[64];
    int length = std::snprintf(text, sizeof(text), "%04d-%02u-%02uT%02d:%02d:%02d", int(date.year()),
                               unsigned(date.month()), unsigned(date.day()), int(clock.hours().count()),
                               int(clock.minutes().count()), int(clock.seconds().count()));
    if (!saved.IsNever()) {
        const int ahead = static_cast<int>(saved.aheadOfUtc.count());
        length += std::snprintf(text + length, sizeof(text) - static_cast<std::size_t>(length),
                                ".%03d%c%02d:%02d", int(clock.subseconds().count()), ahead < 0 ? '-' : '+',
                                std::abs(ahead) / 60, std::abs(ahead) % 60);
    }
    json = std::string(text, static_cast<std::size_t>(length));
}

void from_json(const Json& json, SavedTime& saved) {
    const auto& text = json.get_ref<const std::string&>();
    int year = 0, hour = 0, minute = 0, second = 0, read = 0;
    unsigned month = 0, day = 0;
    if (std::sscanf(text.c_str(), "%d-%u-%uT%d:%d:%d%n", &year, &month, &day, &hour, &minute, &second,
                    &read) != 6) {
        throw std::runtime_error("no date: " + text);
    }
    const year_month_day date = std::chrono::year(year) / month / day;
    if (!date.ok()) throw std::runtime_error("no date: " + text);

    double fraction = 0.0;
    int fractionLength = 0;
    const char* rest = text.c_str() + read;
    if (*rest == '.' && std::sscanf(rest, "%lf%n", &fraction, &fractionLength) == 1) rest += fractionLength;
    char sign = '+';
    int aheadHours = 0, aheadMinutes = 0;
    std::sscanf(rest, "%c%d:%d", &sign, &aheadHours, &aheadMinutes);

    saved.time = local_days(date) + hours(hour) + minutes(minute) + seconds(second) +
                 milliseconds(static_cast<int>(fraction * 1000.0 + 0.5));
    saved.aheadOfUtc = minutes((aheadHours * 60 + aheadMinutes) * (sign == '-' ? -1 : 1));
}
