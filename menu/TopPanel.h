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
    template <class Visitor>
    friend void Describe(Visitor& visitor, TopPanel& bar);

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
};

template <class Visitor>
void Describe(Visitor& visitor, TopPanel& bar) {
    visitor("playerName", bar.playerName);
    visitor("expNum", bar.expNum);
    visitor("levelNum", bar.levelNum);
    visitor("expBar", bar.expBar);
    visitor("head", bar.head);
    visitor("levelBtn", bar.levelBtn);
    visitor("powerNum", bar.powerNum);
    visitor("powerBtn", bar.powerBtn);
    visitor("powerTime", bar.powerTime);
    visitor("goldNum", bar.goldNum);
    visitor("goldBtn", bar.goldBtn);
    visitor("gemNum", bar.gemNum);
    visitor("gemBtn", bar.gemBtn);
}
REGISTER_COMPONENT(TopPanel);
