#pragma once

#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "online/ranking/PlayerHeadItem.h"
#include "ui/pages/BaseWindow.h"

struct ShowRewardData;

/// The bar above the menu: who plays, and what they own. It also adds the stamina that returns over time.
class TopPanel final : public BaseWindow {
public:
    /// Returns null outside the menu.
    static TopPanel* Find();

    void SetTopUI();
    /// Called in every frame: adds the stamina that has returned and shows the time until the next point.
    void MatchPowerTime();

    /// Counts up a reward that is flying to its counter and that the player already owns. The counter waits
    /// until it has arrived, then counts and bounces.
    void CountUp(const ShowRewardData& won, float flightSeconds);

    void OnCreate() override;
    void OnFrame() override { MatchPowerTime(); }
    void OnDestroy() override;

private:
    void ShowAmounts();

    std::int64_t flyingPower = 0, flyingGold = 0, flyingGems = 0;  // not at their counters yet

    Ref<Text> playerName;
    Ref<Text> expNum;
    Ref<Text> levelNum;
    Ref<Image> expBar;  // fills the plate behind the level
    Ref<PlayerHeadItem> head;
    Ref<Button> levelBtn;
    Ref<Text> powerNum;
    Ref<Button> powerBtn;
    Ref<Text> powerTime;
    Ref<Text> goldNum;
    Ref<Button> goldBtn;
    Ref<Text> gemNum;
    Ref<Button> gemBtn;

    FIELDS(TopPanel, playerName, expNum, levelNum, expBar, head, levelBtn, powerNum, powerBtn, powerTime,
           goldNum, goldBtn, gemNum, gemBtn);
};
REGISTER_COMPONENT(TopPanel);
