#pragma once

#include <string>
#include <string_view>

#include "data/rewards/RewardInfoContainer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "ui/pages/BaseWindow.h"

/// Opens a chest for a look at the kinds of things that it can hold. Nothing is given. Filled while it opens.
class CollectStarChestPopup final : public BaseWindow {
public:
    /// A row of the shop, and the look of the chest that was tapped.
    void SetChestInfo(int chest, std::string_view look);
    /// Adds which stars fill it.
    void SetStarInfo(int starCount, int starMax);

    void OnCreate() override;
    void OnShow() override;

private:
    void UpdateChestRewardInfo();

    int chestId = 0;
    std::string skin;

    Ref<Button> btn_close;
    Ref<Button> event_darken;
    Ref<Text> txt_title;
    Ref<Puppet> spine_chest;
    Ref<ParticleSystem> openEffect;
    Ref<RewardInfoContainer> centerObj;  // one of each kind
    Ref<Object> reward_root;             // the stars
    Ref<Slider> img_bar;
    Ref<Text> txt_bar;

    FIELDS(CollectStarChestPopup, btn_close, event_darken, txt_title, spine_chest, openEffect, centerObj,
           reward_root, img_bar, txt_bar);
};
REGISTER_COMPONENT(CollectStarChestPopup);
