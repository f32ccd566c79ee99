#pragma once

#include "engine/base/Math.h"

/// Points on curves from the first to the last point; a `t` outside of 0 to 1 gives the nearer end.
namespace BezierCurve {

inline Vec2 LineBezier(Vec2 p1, Vec2 p2, float t) {
    return Lerp(p1, p2, Clamp01(t));
}
inline Vec2 GetBezier(Vec2 p1, Vec2 p2, Vec2 p3, float t) {
    return LineBezier(LineBezier(p1, p2, t), LineBezier(p2, p3, t), t);
}
inline Vec2 GetBezier(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4, float t) {
    return LineBezier(GetBezier(p1, p2, p3, t), GetBezier(p2, p3, p4, t), t);
}

}  // namespace BezierCurve
