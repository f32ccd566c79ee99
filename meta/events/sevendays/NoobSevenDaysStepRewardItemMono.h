#pragma once

#include "engine/puppet/Puppet.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/ItemDetailShow.h"
#include "ui/rewards/RewardShowItem.h"

struct NoobSevenDayStepRewards;

/// A prize on the bar of vitality: a chest, or the first of its rewards. Until it is reached, a tap shows
/// what it is.
class NoobSevenDaysStepRewardItemMono final : public BaseWindow {
public:
    void ResetReward(const NoobSevenDayStepRewards& step, bool isLast, ItemDetailShow& bubble);

    void OnCreate() override;

private:
    void UpdateState();
    void OnTap();
    void Preview() const;

    const NoobSevenDayStepRewards* noobSevenDayStepReward = nullptr;
    Ref<ItemDetailShow> itemDetailShow;

    Ref<Puppet> chestObj;
    Ref<RewardShowItem> commonNodeObj;
    Ref<Object> rewardGlow, readyBadge, checkImage;
    Ref<Text> needText;

    FIELDS(NoobSevenDaysStepRewardItemMono, chestObj, commonNodeObj, rewardGlow, readyBadge, checkImage,
           needText);
};
REGISTER_COMPONENT(NoobSevenDaysStepRewardItemMono);
