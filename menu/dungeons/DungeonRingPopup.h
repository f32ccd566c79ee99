#pragma once

#include "battle/modes/dungeon/BuffRoulette.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The lucky ring before a dungeon. It draws the three buffs of the run, again after an ad, and then begins
/// the battle. It can't be closed, because the ticket is already spent.
class DungeonRingPopup final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnFrame() override;
    void ShowExample(std::string_view which) override;

private:
    void InitData();
    void OnRingClick();
    Routine Spin();
    void ShowMarkers();
    void StopSpinSound();
    void OnSkipClick();
    void OnRingOver();
    void ReportAchievements() const;
    void OnAgainClick();
    void Reroll();
    void OnConfirmClick();

    BuffRoulette roulette;
    Routine spin;
    int againTimes = 0;
    int soundIndex = -1;
    bool isLeaving = false;

    Ref<Object> bg, items, selectItems, resultPopup, resultList;
    Ref<Button> button, skipButton, againButton, confirmButton;
    Ref<Text> title, confirmNums;
    Ref<Puppet> mascot;

    FIELDS(DungeonRingPopup, bg, items, selectItems, resultPopup, resultList, button, skipButton, againButton,
           confirmButton, title, confirmNums, mascot);
};
REGISTER_COMPONENT(DungeonRingPopup);
