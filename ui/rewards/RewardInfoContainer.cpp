#include "ui/rewards/RewardInfoContainer.h"

#include "core/Tools.h"
#include "data/rewards/RewardDraws.h"
#include "engine/ui/Motions.h"
#include "ui/rewards/RewardPicture.h"

void RewardInfoContainer::AddDisplayItem(const std::vector<ShowRewardData>& rewards, std::string_view format,
                                         bool hideText) {
    ResetNode();
    for (const ShowRewardData& reward : SumForDisplay(rewards))
        AddDisplayItem(reward, format, hideText);
}

RewardShowItem* RewardInfoContainer::AddDisplayItem(const ShowRewardData& reward, std::string_view format,
                                                    bool hideText) {
    if (reward.rewardType == ShowRewardType::None) return nullptr;
    const bool hasParts =
        reward.rewardType == ShowRewardType::RandomEquipmentBluePrint && !reward.otherReward.empty();
    if (isShowRandomDetails && hasParts) {
        for (const ShowRewardData& part : Tools::FormatRewards(std::vector(reward.otherReward)))
            AddDisplayItem(part, format);
        return nullptr;
    }
    RewardShowItem* cell = IsKeyless(reward.rewardType) ? FindCellOf(reward.rewardType) : nullptr;
    if (!cell) cell = &TakeCell();
    cell->Show(reward, format, hideText);
    if (reward.rewardType == ShowRewardType::Role && ShowRoleName) cell->ShowName();
    return cell;
}

void RewardInfoContainer::SetShowNode(ShowRewardType type) {
    ResetNode();
    AddKind(type);
}

void RewardInfoContainer::ResetNode() {
    Tools::HideAllChildren(GetObject());
    shown = 0;
}

void RewardInfoContainer::IsHideDesc(bool isHide) {
    if (shown > 0) Tools::GetOrAddComponent<WidgetGroup>(GetObject().Child(shown - 1)).takesTouch = !isHide;
}

RewardShowItem& RewardInfoContainer::TakeCell() {
    if (shown == GetObject().ChildCount()) GetObject().Child(0).Clone(&GetObject());
    Object& node = GetObject().Child(shown);
    node.SetActive(false);  // so that its entrance plays again
    if (auto* pop = node.Find<PopIn>()) pop->delay = popSeconds * static_cast<float>(shown);
    if (auto* group = node.Find<WidgetGroup>()) group->takesTouch = true;
    node.SetActive(true);
    RewardShowItem& cell = CellAt(shown++);
    cell.opensChests = true;
    return cell;
}

RewardShowItem* RewardInfoContainer::FindCellOf(ShowRewardType type) const {
    for (std::size_t i = 0; i < shown; ++i) {
        if (CellAt(i).Reward().rewardType == type) return &CellAt(i);
    }
    return nullptr;
}
