#pragma once

#include <optional>
#include <string>

#include "data/save/SavedTime.h"

/// "2025-06-18 10:00:00", whatever the device's customs.
std::string DateText(LocalTime time);
std::optional<LocalTime> ReadDateText(const std::string& text);
/// By the device's own clock.
LocalTime DeviceLocalTime();
