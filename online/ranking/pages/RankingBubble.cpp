#include "online/ranking/pages/RankingBubble.h"

#include <algorithm>

void RankingBubble::ShowAt(Vec2 pos, bool arrowDown) {
    constexpr float TailHeight = 25.0f, Margin = 32.0f;
    GetObject().SetActive(false);
    GetObject().SetActive(true);
    const Vec2 place = GetObject().ToWorld().Inverse() * pos;
    const float highest = GetObject().Rect()->Box().Top() - Margin - Bg->Height();
    const float edge = arrowDown ? std::min(place.y + TailHeight, highest) : place.y - TailHeight;
    Bg->SetPivot({0.5f, arrowDown ? 0.0f : 1.0f});
    Bg->GetObject().SetLocalPosition({0.0f, edge});
    arrow_down->SetActive(arrowDown);
    arrow_up->SetActive(!arrowDown);
    (arrowDown ? arrow_down : arrow_up)->SetLocalPosition({place.x, edge});
}
