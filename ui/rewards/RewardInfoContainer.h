#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Describe.h"
#include "ui/rewards/RewardShowItem.h"

/// Shows rewards side by side: the widget `RewardPanel`, or any object whose first child is a `RewardCell`,
/// which it clones as needed. `format` stands before each count.
class RewardInfoContainer final : public Component {
public:
    /// Shows these rewards instead of the earlier ones. Rewards without a key, such as gold, are summed in
    /// one cell per type.
    void AddDisplayItem(const std::vector<ShowRewardData>& rewards, std::string_view format = "x",
                        bool hideText = false);
    /// Adds a reward behind the others; gold and other rewards without a key take over the cell of their
    /// type. Returns null for no reward, and for one that is shown as its parts.
    RewardShowItem* AddDisplayItem(const ShowRewardData& reward, std::string_view format = "x",
                                   bool hideText = false);
    /// Show only the picture of this type, without a count: alone, or behind the others.
    void SetShowNode(ShowRewardType type);
    void AddKind(ShowRewardType type) { TakeCell().ShowKind(type); }
    void ChestModeAdd(std::string_view skinName, int grade) { TakeCell().ShowChest(skinName, grade); }
    void ResetNode();
    /// Lets taps go through the last cell to the button behind it.
    void IsHideDesc(bool isHide);

    std::size_t Count() const { return shown; }
    RewardShowItem& CellAt(std::size_t index) const { return GetObject().Child(index).Get<RewardShowItem>(); }

    bool ShowRoleName = true;
    /// Shows drawn random blueprints as the ones that were drawn.
    bool isShowRandomDetails = false;
    /// Seconds between the entrances of two cells.
    float popSeconds = 0.0f;

private:
    RewardShowItem& TakeCell();
    RewardShowItem* FindCellOf(ShowRewardType type) const;

    std::size_t shown = 0;

    FIELDS(RewardInfoContainer, ShowRoleName, isShowRandomDetails, popSeconds);
};
REGISTER_COMPONENT(RewardInfoContainer);
