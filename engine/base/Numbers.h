#pragma once

#include <cstdint>
#include <string>

// How a game number becomes whole. All of them stop at the limits of their result instead of wrapping, give 0
// for "not a number", and give the same on every processor.

/// Halves go to the even neighbour: 0.5 -> 0, 1.5 -> 2, 2.5 -> 2.
std::int32_t RoundHalfEven(double value);
std::int64_t RoundHalfEven64(double value);
/// Towards zero.
std::int32_t Truncate(double value);
std::int64_t Truncate64(double value);
/// Up to the next whole number.
std::int32_t Ceiling(double value);
/// Down to the next whole number.
std::int32_t Floor(double value);

/// Sums of money and the like stop at the limits.
std::int64_t AddSaturating(std::int64_t a, std::int64_t b);
std::int32_t Saturate32(std::int64_t value);

/// The shortest text that reads back as the same number ("1.3", "20"), with a dot whatever the device's
/// region.
std::string NumberText(float value);
std::string NumberText(double value);
