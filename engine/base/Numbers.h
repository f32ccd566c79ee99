#pragma once

#include <cstdint>
#include <string>

// These turn a game number into a whole one. All of them stop at the limits of their result instead of
// wrapping, give 0 for "not a number", and give the same on every processor.

/// Rounds to the nearest whole number, halves to the even one: 0.5 -> 0, 1.5 -> 2, 2.5 -> 2.
std::int32_t RoundHalfEven(double value);
std::int64_t RoundHalfEven64(double value);
/// Rounds towards zero.
std::int32_t Truncate(double value);
std::int64_t Truncate64(double value);
/// Rounds up.
std::int32_t Ceiling(double value);
/// Rounds down.
std::int32_t Floor(double value);

/// Adds two numbers, such as amounts of money, and stops at the limits instead of wrapping.
std::int64_t AddSaturating(std::int64_t a, std::int64_t b);
std::int32_t Saturate32(std::int64_t value);

/// Returns the shortest text that reads back as the same number ("1.3", "20"). It has a dot whatever the
/// device's region.
std::string NumberText(float value);
std::string NumberText(double value);
