#pragma once

#include <cstdint>
#include <string>

/// Writes a large number in groups of three digits: "24 422".
std::string GroupedNumber(std::int64_t number);
/// Shortens what the player owns for its counter: "12 480", but from a million on "1.2m".
std::string AmountText(std::int64_t amount);
