#pragma once

#include <algorithm>
#include <cmath>

constexpr float Pi = 3.14159265358979f;
constexpr float DegreesToRadians = Pi / 180.0f;
constexpr float RadiansToDegrees = 180.0f / Pi;

struct Vec2 {
    float x = 0.0f;
    float y = 0.0f;

    constexpr bool operator==(const Vec2&) const = default;
    constexpr Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
    constexpr Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float k) const { return {x * k, y * k}; }
    constexpr Vec2 operator/(float k) const { return {x / k, y / k}; }
    constexpr Vec2 operator*(Vec2 b) const { return {x * b.x, y * b.y}; }
    constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    constexpr Vec2& operator*=(float k) { return *this = *this * k; }

    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }
    /// Returns the same direction with length 1; zero stays zero.
    Vec2 Normalized() const {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vec2{};
    }
};

constexpr Vec2 operator*(float k, Vec2 v) {
    return v * k;
}
constexpr float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}
inline float Distance(Vec2 a, Vec2 b) {
    return (a - b).Length();
}
/// Turns a vector anticlockwise, by degrees.
inline Vec2 Rotated(Vec2 v, float degrees) {
    const float s = std::sin(degrees * DegreesToRadians), c = std::cos(degrees * DegreesToRadians);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}
/// Returns the direction in degrees from the x axis, anticlockwise, -180 to 180.
inline float AngleOf(Vec2 v) {
    return std::atan2(v.y, v.x) * RadiansToDegrees;
}

constexpr float Lerp(float a, float b, float t) {
    return a + (b - a) * t;
}
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) {
    return a + (b - a) * t;
}
constexpr float Clamp01(float value) {
    return std::clamp(value, 0.0f, 1.0f);
}
/// Moves from `from` towards `to` by at most `step`, never past it.
inline Vec2 MoveTowards(Vec2 from, Vec2 to, float step) {
    const float distance = Distance(from, to);
    return distance <= step ? to : from + (to - from) * (step / distance);
}

/// Red, green, blue and alpha, each 0 to 1, not premultiplied.
struct Color {
    float r = 1.0f;
    float g = 1.0f;
    float b = 1.0f;
    float a = 1.0f;

    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator*(Color c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};
constexpr Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

/// A box by its lower left corner and its size; y points up.
struct Rect {
    float x = 0.0f;
    float y = 0.0f;
    float width = 0.0f;
    float height = 0.0f;

    constexpr bool operator==(const Rect&) const = default;
    constexpr Vec2 Center() const { return {x + width * 0.5f, y + height * 0.5f}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
};

/// A transform of the plane: p -> x * p.x + y * p.y + offset.
struct Affine {
    Vec2 x{1.0f, 0.0f};
    Vec2 y{0.0f, 1.0f};
    Vec2 offset;

    static Affine From(Vec2 position, float degrees, Vec2 scale) {
        const float s = std::sin(degrees * DegreesToRadians), c = std::cos(degrees * DegreesToRadians);
        return {{c * scale.x, s * scale.x}, {-s * scale.y, c * scale.y}, position};
    }
    constexpr Vec2 Direction(Vec2 v) const { return x * v.x + y * v.y; }
    constexpr Vec2 operator*(Vec2 p) const { return Direction(p) + offset; }
    constexpr Affine operator*(const Affine& inner) const {
        return {Direction(inner.x), Direction(inner.y), *this * inner.offset};
    }
    /// Returns the inverse. A transform that flattens everything has none, and gives the identity at its
    /// offset.
    constexpr Affine Inverse() const {
        const float area = Cross(x, y);
        if (area == 0.0f) return {{1.0f, 0.0f}, {0.0f, 1.0f}, -offset};
        const Affine turned{{y.y / area, -x.y / area}, {-y.x / area, x.x / area}, {}};
        return {turned.x, turned.y, -turned.Direction(offset)};
    }
};
