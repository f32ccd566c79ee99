#include "core/remote/SeasonTime.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <chrono>

std::optional<LocalTime> GetSeasonTimeData(std::string_view text) {
    constexpr std::array<unsigned, 5> highest{9999, 12, 31, 23, 59};
    std::array<unsigned, 5> parts{};
    for (std::size_t i = 0, start = 0; i < parts.size() && start <= text.size(); ++i) {
        const std::size_t end = std::min(text.find('-', start), text.size());
        const auto [stop, error] = std::from_chars(text.data() + start, text.data() + end, parts[i]);
        if (error != std::errc{} || stop != text.data() + end || parts[i] > highest[i]) return std::nullopt;
        start = end + 1;
    }
    using namespace std::chrono;
    const year_month_day date{year(static_cast<int>(parts[0])), month(parts[1]), day(parts[2])};
    if (!date.ok()) return std::nullopt;
    return local_days(date) + hours(parts[3]) + minutes(parts[4]);
}
