#pragma once

#include <optional>
#include <string_view>

#include "core/time/KvTimer.h"

/// Reads a date from the remote settings, in the device's local time: "2024-03-05", "2024-03-05-10" or
/// "2024-03-05-10-30". Returns nothing for any other text.
std::optional<LocalTime> GetSeasonTimeData(std::string_view text);
