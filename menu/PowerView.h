#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Sells stamina for gems, or for a look at an advert.
class PowerView final : public BaseWindow {
public:
    void OnGemBtnClick();
    void OnVideoBtnClick();

    void OnCreate() override;
    void OnShow() override;
    void OnFrame() override { ShowStamina(); }

private:
    void ShowOffers();
    void ShowStamina();
    /// Shows what was bought in its place.
    void CloseWith(int amount);

    Ref<Button> closeBtn;
    Ref<Slider> powerBar;
    Ref<Text> powerNum;
    Ref<Object> timeLeft;
    Ref<Text> powerTime;
    Ref<Text> leftNumText;
    Ref<Button> leftBtn;
    Ref<Text> leftCostNumText;
    Ref<Text> leftTipText;
    Ref<Text> rightNumText;
    Ref<Button> freeBtn;
    Ref<Text> rightTipText;

    FIELDS(PowerView, closeBtn, powerBar, powerNum, timeLeft, powerTime, leftNumText, leftBtn,
           leftCostNumText, leftTipText, rightNumText, freeBtn, rightTipText);
};
REGISTER_COMPONENT(PowerView);
