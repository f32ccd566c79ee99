#include "battle/modes/dungeon/BuffBubble.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

void BuffBubble::Show(const Object& cell, std::string text) {
    GetObject().Get<Text>("info").SetText(std::move(text));
    PointAt(cell);
}

void BuffBubble::PointAt(const Object& cell) {
    constexpr float Gap = 24.0f;  // page units, to the cell and to the screen's edge
    Object& bubble = GetObject();
    bubble.SetActive(true);
    const Rect target = cell.Rect()->WorldBox(), screen = Canvas::Of(bubble)->GetObject().Rect()->WorldBox();
    const float gap = Gap * bubble.ToWorld().x.x;
    const float reach = std::min(0.5f * bubble.Rect()->WorldBox().width + gap, 0.5f * screen.width);
    bubble.SetPosition(
        {std::clamp(target.Center().x, screen.x + reach, std::max(screen.Right() - reach, screen.x + reach)),
         isBelow ? target.y - gap : target.Top() + gap});
    Object& tail = bubble.GetChild("tail");
    tail.SetPosition({target.Center().x, tail.Position().y});
}
