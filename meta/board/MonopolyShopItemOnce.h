#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// The gift of the board event's shop, for watching a video. It disappears when all of today's videos were
/// watched.
class MonopolyShopItemOnce final : public BaseWindow {
public:
    void RefreshRemainTimes();

    void OnCreate() override;

private:
    void OnVideoBtnClicked();

    Ref<RewardInfoContainer> rewardObjs;
    Ref<Text> remainTimes;
    Ref<Button> videoBtn;

    FIELDS(MonopolyShopItemOnce, rewardObjs, remainTimes, videoBtn);
};
REGISTER_COMPONENT(MonopolyShopItemOnce);
