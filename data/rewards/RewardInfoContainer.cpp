#include "data/rewards/RewardInfoContainer.h"

#include "core/Tools.h"

void RewardInfoContainer::AddDisplayItem(const std::vector<ShowRewardData>& rewards) {
    ResetNode();
    for (const ShowRewardData& reward : rewards) {
        if (!isShowRandomDetails || reward.otherReward.empty()) {
            AddDisplayItem(reward);
            continue;
        }
        for (const ShowRewardData& part : reward.otherReward)
            AddDisplayItem(part);
    }
}

RewardShowItem& RewardInfoContainer::AddDisplayItem(const ShowRewardData& reward, bool hideText) {
    if (shown == GetObject().ChildCount()) GetObject().Child(0).Clone(&GetObject());
    Object& cell = GetObject().Child(shown++);
    auto& item = *cell.Find<RewardShowItem>();
    item.Init(reward, hideText);
    cell.SetActive(true);
    return item;
}

void RewardInfoContainer::ResetNode() {
    Tools::HideAllChildren(GetObject());
    shown = 0;
}
