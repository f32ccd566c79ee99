#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// Sells stamina for gems or for watching an ad.
class PowerView final : public BaseWindow, public Uncovered {
public:
    void OnGemBtnClick();
    void OnVideoBtnClick();

    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { ShowOffers(); }
    void OnFrame() override { ShowStamina(); }

private:
    void ShowOffers();
    void ShowStamina();
    /// Closes this page and shows the stamina that the player has got.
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
