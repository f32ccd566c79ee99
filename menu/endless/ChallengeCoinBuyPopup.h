#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// Sells challenge coins for gems or for watching an ad.
class ChallengeCoinBuyPopup final : public BaseWindow, public Uncovered {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override;

private:
    void OnGemBtnClick();
    void OnVideoBtnClick();

    Ref<Button> closeBtn, leftBtn, freeBtn;
    Ref<Text> leftNumText, leftCostNumText, rightNumText, leftTipText, rightTipText;

    FIELDS(ChallengeCoinBuyPopup, closeBtn, leftBtn, freeBtn, leftNumText, leftCostNumText, rightNumText,
           leftTipText, rightTipText);
};
REGISTER_COMPONENT(ChallengeCoinBuyPopup);
