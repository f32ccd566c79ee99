#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// Sells dice for gems, up to ten a day. The slider and the buttons for plus and minus change the same
/// number.
class MonopolyDiceBuyMono final : public BaseWindow, public Uncovered {
public:
    void InitProperty() override;
    void OnShow() override;
    void OnFrame() override;
    void OnUncovered() override;

private:
    void SetCount(int count);
    void ShowCount();
    void OnAddBtnClicked();
    void OnMinusBtnClicked();
    void OnBuBtnClicked();

    int nowMaxBuyCount = 0;
    int nowBuyCount = 1;

    Ref<Slider> slider;
    Ref<Button> addBtn, minusBtn, buyBtn, closeBtn;
    Ref<Text> buyCostText, buyCountText, remainText;

    FIELDS(MonopolyDiceBuyMono, slider, addBtn, minusBtn, buyBtn, closeBtn, buyCostText, buyCountText,
           remainText);
};
REGISTER_COMPONENT(MonopolyDiceBuyMono);
