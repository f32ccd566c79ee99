#pragma once

#include <cstdint>
#include <string>

/// "24 422": large numbers are read in groups of three.
std::string GroupedNumber(std::int64_t number);
/// What the player owns, short enough for its counter: "12 480", from a million on "1.2m".
std::string AmountText(std::int64_t amount);
