#pragma once

#include "core/Tools.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "engine/base/Registration.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/ranking/PlayerHeadItem.h"
#include "ui/pages/BaseWindow.h"

/// Shows one reward large and without a frame: an amount, a key, a chest, a hero or a part of a profile.
class NewbiePackShowItem final : public BaseWindow {
public:
    /// Shows the reward. False for a kind that it can't show; it is empty then. With `show` a hero appears as
    /// a figure instead of a portrait.
    bool Init(const ShowRewardData& reward, bool show);
    void SetState(ShowRewardItemState state);
    void SetCurClaimState() { reward_glow->SetActive(true); }
    std::string ChestSkin() const;

private:
    void ShowIcon();
    void ShowChest();
    void ShowHero();
    void ShowAmount(int grade);

    ShowRewardData rewardData{ShowRewardType::None, 0, 0};

    Ref<Image> bg_reward, img_icon, img_role_glow;
    Ref<Puppet> spine_chest, spine_role;
    Ref<Text> txt_num;
    Ref<PlayerHeadItem> playerHeadItem;
    Ref<Object> role_root, reward_glow, img_done, img_lock;

    FIELDS(NewbiePackShowItem, bg_reward, img_icon, img_role_glow, spine_chest, spine_role, txt_num,
           playerHeadItem, role_root, reward_glow, img_done, img_lock);
};
REGISTER_COMPONENT(NewbiePackShowItem);
