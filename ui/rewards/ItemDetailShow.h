#pragma once

#include <vector>

#include "engine/ui/PointerEvents.h"
#include "ui/rewards/RewardInfoContainer.h"

/// The widget `ItemDetailShow`: a bubble that shows what a chest on a progress bar holds.
class ItemDetailShow final : public BaseWindow, public ClickHandler {
public:
    Object& ResetDetailItems(const std::vector<ShowRewardData>& rewards);
    /// Shows the bubble below the chest, inside its own parent, until the next tap anywhere.
    void ShowBelow(const RectTransform& chest, const std::vector<ShowRewardData>& rewards);

    void OnClick(const PointerEvent&) override { GetObject().SetActive(false); }

private:
    Ref<RewardInfoContainer> layoutObj;
    Ref<Object> tail;

    FIELDS(ItemDetailShow, layoutObj, tail);
};
REGISTER_COMPONENT(ItemDetailShow);
