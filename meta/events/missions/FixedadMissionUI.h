#pragma once

#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The chest at the foot of the mission window. It can be opened after every ten videos.
class FixedadMissionUI final : public BaseWindow {
public:
    void UpdateFixedMission();

    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnCloseAD(bool) { UpdateFixedMission(); }
    void FixedMissionComplete();
    void ShowHint();

    Ref<Slider> fxProgressBar;
    Ref<Text> fxProgressTxt;
    Ref<Object> fxRedNode, completeBtn;
    Ref<Button> fxChestBtn, fxChestHintBtn;
    Ref<Puppet> chestSpine;
    bool wasComplete = false;

    FIELDS(FixedadMissionUI, fxProgressBar, fxProgressTxt, fxRedNode, completeBtn, fxChestBtn, fxChestHintBtn,
           chestSpine);
};
REGISTER_COMPONENT(FixedadMissionUI);
