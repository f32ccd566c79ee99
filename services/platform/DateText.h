#pragma once

#include <optional>
#include <string>

#include "data/save/SavedTime.h"

/// Writes a time as "2025-06-18 10:00:00", whatever format the device uses.
std::string DateText(LocalTime time);
std::optional<LocalTime> ReadDateText(const std::string& text);
/// Reads the device's own clock.
LocalTime DeviceLocalTime();
