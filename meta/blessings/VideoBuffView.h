#pragma once

#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The page of the blessings: three that start after a video, the VIP level that all watched videos raise,
/// and the way to the pack.
class VideoBuffView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnEnable() override { KeepFresh(); }
    void OnShow() override;

private:
    Routine KeepFresh();
    void Refresh();
    void ShowSlot(int slot);
    void ShowVip();
    void ShowBlessed(int slot);
    void WatchVideo(int slot);

    Ref<Object> list, bottomSpine, vipHelp;
    Ref<Button> close, obationBtn, vipHelpBtn, vipHelpClose;
    Ref<Text> vipText, vipDesc1Text, vipDesc2Text, vipHelpVipText, vipHelpBarText, vipHelpVipDesc1Text,
        vipHelpVipDesc2Text, nextAttack, nextHearts;
    Ref<Slider> vipHelpBar;

    FIELDS(VideoBuffView, list, bottomSpine, vipHelp, close, obationBtn, vipHelpBtn, vipHelpClose, vipText,
           vipDesc1Text, vipDesc2Text, vipHelpVipText, vipHelpBarText, vipHelpVipDesc1Text,
           vipHelpVipDesc2Text, nextAttack, nextHearts, vipHelpBar);
};
REGISTER_COMPONENT(VideoBuffView);
