#pragma once

#include "data/rewards/ShowRewardData.h"
#include "engine/base/Registration.h"
#include "engine/ui/Button.h"
#include "meta/shop/newcomer/NewbiePackShowItem.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// The reward on the stand above a newcomer pack. A tap on a trap's card shows the card.
class NewbiePackInPReward final : public BaseWindow {
public:
    /// With `show` a hero appears as a figure.
    void Init(const ShowRewardData& reward, bool show);
    /// Shows what a card or a chest is about.
    void OpenTrapCardInfo();

    void OnCreate() override;

private:
    ShowRewardData rewardData{ShowRewardType::None, 0, 0};
    Ref<NewbiePackShowItem> rewardItem;
    Ref<RewardInfoContainer> rewardInfoContainer;  // shows what `rewardItem` can't
    Ref<Button> btn_click;

    FIELDS(NewbiePackInPReward, rewardItem, rewardInfoContainer, btn_click);
};
REGISTER_COMPONENT(NewbiePackInPReward);
