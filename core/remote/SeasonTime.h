#pragma once

#include <optional>
#include <string_view>

#include "core/time/KvTimer.h"

/// The moment on the device's wall clock that the remote settings write as "2024-03-05", "2024-03-05-10" or
/// "2024-03-05-10-30". None for a text that names no moment.
std::optional<LocalTime> GetSeasonTimeData(std::string_view text);
