#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The card in the shop that leads to the paid track, while that is for sale.
class BattlePassShopView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnEnable() override { RefreshUI(); }

private:
    void RefreshUI();

    Ref<Button> btn_pay;
    Ref<Text> txt_highPassPay, desc;
    Ref<Object> plus, pruplrFrame;  // only for players who see ads between levels

    FIELDS(BattlePassShopView, btn_pay, txt_highPassPay, desc, plus, pruplrFrame);
};
REGISTER_COMPONENT(BattlePassShopView);
