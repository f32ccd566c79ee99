#include "ui/common/Bubble.h"

#include <algorithm>

void PlaceBubble(RectTransform& bubble, Object& tail, const RectTransform& thing, BubbleSide side) {
    constexpr float gap = 36.0f, margin = 16.0f, corner = 60.0f;
    const Object& parent = *bubble.GetObject().Parent();
    const Rect target = thing.WorldBox(), room = parent.Rect()->Box(), own = bubble.Box();
    const bool isAbove = side == BubbleSide::Above;
    const Vec2 point =
        parent.ToWorld().Inverse() * Vec2{target.Center().x, isAbove ? target.Top() : target.y};
    const float furthest = std::max(0.0f, (room.width - own.width) * 0.5f - margin);
    const float middle = room.Center().x + std::clamp(point.x - room.Center().x, -furthest, furthest);
    bubble.GetObject().SetLocalPosition(
        {middle - own.Center().x, isAbove ? point.y + gap - own.y : point.y - gap - own.Top()});
    const float reach = std::max(0.0f, own.width * 0.5f - corner);
    tail.SetLocalPosition(
        {own.Center().x + std::clamp(point.x - middle, -reach, reach), tail.LocalPosition().y});
}
