#pragma once

#include <cstdint>
#include <string>

#include "engine/system/Languages.h"

/// The one way to write how much time is left: "24 d 01 h" while days are left, then "01:41:40".
namespace TimeLeft {

/// Returns {D} days, {H} hours, {M} minutes and {S} seconds, with two digits each.
TextParameters Parts(std::int64_t seconds);
std::string Text(std::int64_t seconds);
/// Returns hours, minutes and seconds, without days: "01:41:40".
std::string Clock(std::int64_t seconds);

}  // namespace TimeLeft
