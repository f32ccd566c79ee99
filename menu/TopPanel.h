#pragma once

#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "online/ranking/PlayerHeadItem.h"
#include "ui/pages/BaseWindow.h"

/// The bar above the menu: who plays, and what he owns. While it is there, stamina returns.
class TopPanel final : public BaseWindow {
public:
    void SetTopUI();
    /// Once a frame: what has returned, and the time until the next point.
    void MatchPowerTime();

    void OnCreate() override;
    void OnFrame() override { MatchPowerTime(); }
    void OnDestroy() override;

private:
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
