#pragma once

#include <string_view>
#include <vector>

#include "data/rewards/RewardShowItem.h"
#include "engine/base/Describe.h"

/// Shows rewards side by side: the widget `RewardPanel`, or any object whose first child is a `RewardCell`,
/// which it repeats as needed. `format` stands before each count.
class RewardInfoContainer final : public Component {
public:
    /// In this order, in the place of those before; gold and its like are summed.
    void AddDisplayItem(const std::vector<ShowRewardData>& rewards, std::string_view format = "x",
                        bool hideText = false);
    /// Behind the others; gold and its like take over the cell of their type. None for no reward, and for one
    /// that is shown as its parts.
    RewardShowItem* AddDisplayItem(const ShowRewardData& reward, std::string_view format = "x",
                                   bool hideText = false);
    /// That there is something of this type: alone, or behind the others.
    void SetShowNode(ShowRewardType type);
    void AddKind(ShowRewardType type) { TakeCell().ShowKind(type); }
    void ChestModeAdd(std::string_view skinName, int grade) { TakeCell().ShowChest(skinName, grade); }
    void ResetNode();
    /// Lets taps through the last cell, to the button behind it.
    void IsHideDesc(bool isHide);

    std::size_t Count() const { return shown; }
    RewardShowItem& CellAt(std::size_t index) const { return GetObject().Child(index).Get<RewardShowItem>(); }

    bool ShowRoleName = true;
    /// Random blueprints that were drawn show as what they have turned out to be.
    bool isShowRandomDetails = false;
    /// Between the cells, where they pop in.
    float popSeconds = 0.0f;

private:
    RewardShowItem& TakeCell();
    RewardShowItem* FindCellOf(ShowRewardType type) const;

    std::size_t shown = 0;

    FIELDS(RewardInfoContainer, ShowRoleName, isShowRandomDetails, popSeconds);
};
REGISTER_COMPONENT(RewardInfoContainer);
