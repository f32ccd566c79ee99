/*
 * Turns floating-point numbers into whole ones in two steps: the rounding happens in double, and
 * Limit then brings the result into range. The order matters, because converting a double that
 * doesn't fit is undefined in C++.
 */
#include "engine/base/Numbers.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace {

template <class Whole>
Whole Limit(double value) {
    if (std::isnan(value)) return 0;
    if (value <= static_cast<double>(std::numeric_limits<Whole>::min()))
        return std::numeric_limits<Whole>::min();
    // For 64 bits the largest whole number has no exact double and becomes 2^63, one too many.
    // With >= that value stops here as well and never reaches the cast.
    if (value >= static_cast<double>(std::numeric_limits<Whole>::max()))
        return std::numeric_limits<Whole>::max();
    return static_cast<Whole>(value);
}

// Works from the floor, so negative halves come out right too: -2.5 has floor -3 and rest 0.5, and
// as -3 is odd the result is -2.
double HalfEven(double value) {
    const double down = std::floor(value);
    const double rest = value - down;
    if (rest != 0.5) return rest < 0.5 ? down : down + 1.0;
    return std::fmod(down, 2.0) == 0.0 ? down : down + 1.0;
}

template <class Real>
std::string ShortestText(Real value) {
    char text[64];
    const auto end = std::to_chars(text, text + sizeof text, value).ptr;
    return {text, end};
}

}  // namespace

std::int32_t RoundHalfEven(double value) {
    return Limit<std::int32_t>(HalfEven(value));
}
std::int64_t RoundHalfEven64(double value) {
    return Limit<std::int64_t>(HalfEven(value));
}
std::int32_t Truncate(double value) {
    return Limit<std::int32_t>(value);
}
std::int64_t Truncate64(double value) {
    return Limit<std::int64_t>(value);
}
std::int32_t Ceiling(double value) {
    return Limit<std::int32_t>(std::ceil(value));
}
std::int32_t Floor(double value) {
    return Limit<std::int32_t>(std::floor(value));
}

std::int64_t AddSaturating(std::int64_t a, std::int64_t b) {
    std::int64_t sum = 0;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    // Only two numbers of the same sign can overflow, so the sign of `a` tells which limit was
    // passed.
    return a > 0 ? std::numeric_limits<std::int64_t>::max() : std::numeric_limits<std::int64_t>::min();
}

std::int32_t Saturate32(std::int64_t value) {
    if (value > std::numeric_limits<std::int32_t>::max()) return std::numeric_limits<std::int32_t>::max();
    if (value < std::numeric_limits<std::int32_t>::min()) return std::numeric_limits<std::int32_t>::min();
    return static_cast<std::int32_t>(value);
}

std::string NumberText(float value) {
    return ShortestText(value);
}
std::string NumberText(double value) {
    return ShortestText(value);
}
