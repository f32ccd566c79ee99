#pragma once

#include <chrono>

#include "engine/base/JsonForward.h"

/// A calendar date and time of day in the player's time zone.
using LocalTime = std::chrono::local_time<std::chrono::milliseconds>;

/// A moment that the save keeps, in local time and with its distance from UTC: "2024-05-01T20:15:00+08:00".
struct SavedTime {
    static constexpr LocalTime Never =
        std::chrono::local_days(std::chrono::year(1) / std::chrono::January / 1);

    LocalTime time = Never;
    std::chrono::minutes aheadOfUtc{0};

    SavedTime() = default;
    SavedTime(LocalTime time);
    operator LocalTime() const { return time; }
    bool IsNever() const { return time == Never; }

    bool operator==(const SavedTime&) const = default;
};

void to_json(Json& json, const SavedTime& saved);
void from_json(const Json& json, SavedTime& saved);
