#include "ui/rewards/ItemDetailShow.h"

#include "ui/common/Bubble.h"
#include "ui/pages/NodePath.h"

Object& ItemDetailShow::ResetDetailItems(const std::vector<ShowRewardData>& rewards) {
    constexpr float cellWidth = 154.0f, around = 48.0f;
    NodePath::LinkNode(*this);
    layoutObj->AddDisplayItem(rewards);
    GetObject().Rect()->SetWidth(around + cellWidth * static_cast<float>(layoutObj->Count()));
    return GetObject();
}

void ItemDetailShow::ShowBelow(const RectTransform& chest, const std::vector<ShowRewardData>& rewards) {
    ResetDetailItems(rewards).SetActive(true);
    PlaceBubble(*GetObject().Rect(), *tail, chest, BubbleSide::Below);
}
