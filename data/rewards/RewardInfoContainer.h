#pragma once

#include <vector>

#include "data/rewards/RewardShowItem.h"
#include "engine/base/Describe.h"

/// Shows rewards side by side. The first child of its object is their cell, which it repeats as needed.
class RewardInfoContainer final : public Component {
public:
    /// In this order, in the place of those before.
    void AddDisplayItem(const std::vector<ShowRewardData>& rewards);
    /// Behind the others.
    RewardShowItem& AddDisplayItem(const ShowRewardData& reward, bool hideText = false);
    void ResetNode();

    /// Random rewards show as what they have turned out to be.
    bool isShowRandomDetails = false;

private:
    std::size_t shown = 0;

    FIELDS(RewardInfoContainer, isShowRandomDetails);
};
REGISTER_COMPONENT(RewardInfoContainer);
