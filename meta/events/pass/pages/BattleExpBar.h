#pragma once

#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The way to the next level of the pass, and that level's number. It turns golden before the
/// last level.
class BattleExpBar final : public BaseWindow {
public:
    void OnCreate() override;
    void OnEnable() override { RefreshExpBar(); }

private:
    void RefreshExpBar();

    Ref<Slider> rect_bar;
    Ref<Text> txt_progress, txt_nextLevel;
    Ref<Object> img_gold;

    FIELDS(BattleExpBar, rect_bar, txt_progress, txt_nextLevel, img_gold);
};
REGISTER_COMPONENT(BattleExpBar);
