#pragma once

#include "data/rewards/RewardInfoContainer.h"
#include "data/rewards/ShowRewardData.h"
#include "engine/base/Registration.h"
#include "engine/ui/Button.h"
#include "meta/shop/newcomer/NewbiePackShowItem.h"
#include "ui/pages/BaseWindow.h"

/// The reward on the stand above a newcomer pack. A trap's card can be looked at.
class NewbiePackInPReward final : public BaseWindow {
public:
    /// `show`: a hero as his figure.
    void Init(const ShowRewardData& reward, bool show);
    /// Of a card or a chest.
    void OpenTrapCardInfo();

    void OnCreate() override;

private:
    ShowRewardData rewardData{ShowRewardType::None, 0, 0};
    Ref<NewbiePackShowItem> rewardItem;
    Ref<RewardInfoContainer> rewardInfoContainer;  // for what `rewardItem` can't draw
    Ref<Button> btn_click;

    FIELDS(NewbiePackInPReward, rewardItem, rewardInfoContainer, btn_click);
};
REGISTER_COMPONENT(NewbiePackInPReward);
