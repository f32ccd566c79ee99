#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/events/pass/PassRewards.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/TrackPrizes.h"

/// One level of the pass, with its two tracks. Below the player's level it offers the next one for gems.
class BattlePassItem final : public BaseWindow {
public:
    void Init(int level);
    TrackPrizes& PrizesOf(PassArgRewardType track) const {
        return track == PassArgRewardType::Free ? *arg_free : *arg_gold;
    }

    void OnCreate() override;

private:
    void OnPrizeClick(PassArgRewardType track);
    void ShowChest(PassArgRewardType track, int chestId) const;
    void OnUpgradeClick();

    int itemLevel = 1;

    Ref<TrackPrizes> arg_free, arg_gold;
    Ref<Object> noAD;
    Ref<Image> img_level;
    Ref<Text> txt_level, txt_upgradeCostGem;
    Ref<Button> btn_upgrade;

    FIELDS(BattlePassItem, arg_free, arg_gold, noAD, img_level, txt_level, txt_upgradeCostGem, btn_upgrade);
};
REGISTER_COMPONENT(BattlePassItem);
