#pragma once

#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct Levels;

/// A level on its chapter's map: locked, won with its stars, or the one to play next, where the hero waits.
class ChapterPoint final : public BaseWindow {
public:
    void Init(const Levels& level);
    void SetPassed(int stars);
    void SetCurrent();
    void SetUnlocked();

    const Levels& Mission() const { return *mission; }

    void OnCreate() override;

private:
    void SetReward();
    void ShowLook(bool isCurrent, bool isPassed);

    const Levels* mission = nullptr;
    bool hasReward = false;
    Ref<Object> stageNode;  // the stone of a locked level
    Ref<Object> stage;
    Ref<Object> stageBoss;
    Ref<Object> halo;   // the golden stone of the next level
    Ref<Object> flag;   // the wooden sign of a won level
    Ref<Object> arrow;  // the hero
    Ref<Object> starsBg;
    Ref<Object> stars;
    Ref<Text> levelNum;
    Ref<Object> rewardUp;  // the prize of the first win
    Ref<Image> rewardUpInfo;
    Ref<Object> rewardRight;  // the same prize, beside the hero
    Ref<Image> rewardRightInfo;

    FIELDS(ChapterPoint, stageNode, stage, stageBoss, halo, flag, arrow, starsBg, stars, levelNum, rewardUp,
           rewardUpInfo, rewardRight, rewardRightInfo);
};
REGISTER_COMPONENT(ChapterPoint);
