#include "engine/draw/DistanceField.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"

void DistanceField::Begin(int newWidth, int newHeight, float newReach) {
    width = newWidth;
    height = newHeight;
    reach = newReach;
    const std::size_t count = static_cast<std::size_t>(width) * height;
    squares.assign(count, reach * reach);
    windings.assign(count, 0);
    field.resize(count);
}

void DistanceField::AddLine(Vec2 from, Vec2 to) {
    if (from == to) return;
    Approach(from, to);
    Cross(from, to);
}

void DistanceField::Approach(Vec2 from, Vec2 to) {
    const int left = std::max(0, Floor(std::min(from.x, to.x) - reach));
    const int right = std::min(width, Ceiling(std::max(from.x, to.x) + reach));
    const int bottom = std::max(0, Floor(std::min(from.y, to.y) - reach));
    const int top = std::min(height, Ceiling(std::max(from.y, to.y) + reach));
    const Vec2 way = to - from, share = way / way.LengthSquared();
    for (int y = bottom; y < top; ++y) {
        float* row = &squares[static_cast<std::size_t>(y) * width];
        const float dy = static_cast<float>(y) + 0.5f - from.y;
        for (int x = left; x < right; ++x) {
            const float dx = static_cast<float>(x) + 0.5f - from.x;
            const float along = std::min(1.0f, std::max(0.0f, dx * share.x + dy * share.y));
            const float awayX = dx - way.x * along, awayY = dy - way.y * along;
            row[x] = std::min(row[x], awayX * awayX + awayY * awayY);
        }
    }
}

void DistanceField::Cross(Vec2 from, Vec2 to) {
    const int direction = from.y < to.y ? 1 : -1;
    const int bottom = std::max(0, Ceiling(std::min(from.y, to.y) - 0.5f));
    const int top = std::min(height, Ceiling(std::max(from.y, to.y) - 0.5f));
    for (int y = bottom; y < top; ++y) {
        const float share = (static_cast<float>(y) + 0.5f - from.y) / (to.y - from.y);
        const int x = std::max(0, Ceiling(from.x + (to.x - from.x) * share - 0.5f));
        if (x < width) windings[static_cast<std::size_t>(y) * width + x] += direction;
    }
}

namespace {

/// Returns into how many lines a curve of that length is cut: a few pixels each, eight at most.
int StepsFor(float length) {
    return std::clamp(Ceiling(length / 3.0f), 1, 8);
}

}  // namespace

void DistanceField::AddCurve(Vec2 from, Vec2 control, Vec2 to) {
    const int steps = StepsFor(Distance(from, control) + Distance(control, to));
    Vec2 last = from;
    for (int i = 1; i <= steps; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(steps);
        const Vec2 next = i == steps ? to : Lerp(Lerp(from, control, t), Lerp(control, to, t), t);
        AddLine(last, next);
        last = next;
    }
}

void DistanceField::AddCurve(Vec2 from, Vec2 control1, Vec2 control2, Vec2 to) {
    const int steps =
        StepsFor(Distance(from, control1) + Distance(control1, control2) + Distance(control2, to));
    Vec2 last = from;
    for (int i = 1; i <= steps; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(steps);
        const Vec2 middle = Lerp(control1, control2, t);
        const Vec2 next = i == steps ? to
                                     : Lerp(Lerp(Lerp(from, control1, t), middle, t),
                                            Lerp(middle, Lerp(control2, to, t), t), t);
        AddLine(last, next);
        last = next;
    }
}

const std::vector<std::uint8_t>& DistanceField::End() {
    for (int y = 0; y < height; ++y) {
        int winding = 0;
        for (int x = 0; x < width; ++x) {
            const std::size_t i = static_cast<std::size_t>(y) * width + x;
            winding += windings[i];
            const float distance = std::sqrt(squares[i]) / reach;
            const float signedDistance = winding != 0 ? distance : -distance;
            field[i] = static_cast<std::uint8_t>(127.5f + 127.5f * signedDistance + 0.5f);
        }
    }
    return field;
}
