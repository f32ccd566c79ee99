#include "ui/common/RewardNodeDesc.h"

#include <algorithm>

#include "ui/pages/NodePath.h"

void RewardNodeDesc::ReInitText(RectTransform& callFrom, std::string_view title, std::string_view desc) {
    constexpr float around = 40.0f, titleHeight = 64.0f, pageMargin = 32.0f, gap = 8.0f, narrowest = 320.0f;
    constexpr float tailHeight = 40.0f, tailMargin = 70.0f;
    constexpr float upperEdge = 8.0f, lowerEdge = 15.0f;  // width of the box's outline, which the tail covers
    NodePath::LinkNode(*this);
    GetObject().SetActive(true);
    titleText->SetText(std::string(title));
    descText->SetText(std::string(desc));

    RectTransform& page = *GetObject().Rect();
    const float widest = page.Width() - 2.0f * pageMargin;
    const float wanted = std::max(titleText->PreferredSize().x, descText->PreferredSize().x) + 2.0f * around;
    const float width = std::clamp(wanted, narrowest, widest);
    layout->SetSize({width, titleHeight + descText->PreferredHeight(width - 2.0f * around) + 2.0f * around});

    const Affine toPage = GetObject().ToWorld().Inverse();
    const Rect thing = callFrom.WorldBox();
    const Vec2 middle = toPage * thing.Center();
    const float lower = (toPage * Vec2{thing.x, thing.y}).y, upper = (toPage * Vec2{thing.x, thing.Top()}).y;
    const bool isBelow = lower - gap - tailHeight - layout->Height() > page.Box().y;
    const float furthest = (widest - width) * 0.5f, corner = width * 0.5f - tailMargin;
    const float x = std::clamp(middle.x, -furthest, furthest);
    const float tailX = std::clamp(middle.x, x - corner, x + corner);
    const float tailY = gap + tailHeight * 0.5f;
    const float toCenter = gap + tailHeight - (isBelow ? upperEdge : lowerEdge) + layout->Height() * 0.5f;
    layout->GetObject().SetLocalPosition({x, isBelow ? lower - toCenter : upper + toCenter});
    tail->GetObject().SetLocalPosition({tailX, isBelow ? lower - tailY : upper + tailY});
    tail->SetSprite(isBelow ? "interface/kit/tail_up" : "interface/kit/tooltip_tail");
}
