#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardShowItem.h"

struct ChallengeShop;

/// One of the goods of the challenge shop.
class ChallengeMenuShopItem final : public BaseWindow {
public:
    void Init(const ChallengeShop& row);

private:
    void SelectRewardProgress() const;

    const ChallengeShop* itemSheet = nullptr;

    Ref<RewardShowItem> rewardShowItem;
    Ref<Text> txt_info;
    Ref<Text> txt_cost;
    Ref<Button> btn_lookInfo;

    FIELDS(ChallengeMenuShopItem, rewardShowItem, txt_info, txt_cost, btn_lookInfo);
};
REGISTER_COMPONENT(ChallengeMenuShopItem);
