#pragma once

#include <cstdint>
#include <string>

/// Shortens what the player owns for its counter: "12480", but from a million on "1.2m".
std::string AmountText(std::int64_t amount);
