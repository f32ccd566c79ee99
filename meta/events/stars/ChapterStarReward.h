#pragma once

#include "core/Tools.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The chest of a chapter, and the stars that fill it. A tap opens it, or shows what it holds.
class ChapterStarReward final : public BaseWindow {
public:
    /// `underWay` is the number of stars that are still flying to the chest and don't count yet.
    void RefreshUI(int chapterId, int difficulty, int underWay = 0);
    void OnOpenChestClick();
    bool CanBeClaimed() const { return infoState == ShowRewardItemState::Claim; }
    /// Returns the chest, to which the stars fly.
    Object& Chest() const { return spine_chest->GetObject(); }

    CallBack<> onOpened;

    void OnCreate() override;
    void OnStart() override;

private:
    void SetProgress(int stars);
    void SetState(ShowRewardItemState state);
    void ShowContent();
    void OpenChestReward();

    bool isInit = false;
    int chapter = 0;
    int difficulty = 1;
    int starCount = 0;
    int starMax = 0;
    int underWay = 0;
    ShowRewardItemState infoState = ShowRewardItemState::None;

    Ref<Puppet> spine_chest;
    Ref<Object> shine;            // lit while the chest can be opened
    Ref<Object> hard, nightmare;  // mark the chest of that version
    Ref<Slider> img_bar;
    Ref<Text> txt_bar;

    FIELDS(ChapterStarReward, spine_chest, shine, hard, nightmare, img_bar, txt_bar);
};
REGISTER_COMPONENT(ChapterStarReward);
