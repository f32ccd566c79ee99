#pragma once

#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "online/ranking/PlayerHeadItem.h"
#include "ui/pages/BaseWindow.h"

struct ShowRewardData;

/// The bar above the menu: who plays, and what he owns. While it is there, stamina returns.
class TopPanel final : public BaseWindow {
public:
    /// None outside the menu.
    static TopPanel* Find();

    void SetTopUI();
    /// Once a frame: what has returned, and the time until the next point.
    void MatchPowerTime();

    /// The player owns it already, but its counter waits until it has flown there, then counts up and
    /// bounces.
    void CountUp(const ShowRewardData& won, float flightSeconds);
    /// In front of the loading page, which doesn't wait for it.
    void SendStaminaTo(const Object& button) const;

    void OnCreate() override;
    void OnFrame() override { MatchPowerTime(); }
    void OnDestroy() override;

private:
    void ShowAmounts();

    std::int64_t flyingPower = 0, flyingGold = 0, flyingGems = 0;  // not counted yet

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
