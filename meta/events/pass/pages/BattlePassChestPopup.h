#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/ChestPreview.h"

/// Shows what a chest of the pass may hold, and lets the player open it. Set it up while it opens.
class BattlePassChestPopup final : public BaseWindow {
public:
    /// Takes the chest's row in the shop.
    void SetInfo(int chest) { chestId = chest; }
    /// Offers the high pass, if that is on sale.
    void ShowPass(bool show);
    /// Shows a button that calls `claim`; without `claim` there is no button.
    void Show_BtnOpen(std::function<void()> claim);

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    void ShowExample(std::string_view which) override;

private:
    void OnOpenClick();
    static void ClosePage();

    int chestId = 0;
    std::function<void()> claimAction;

    Ref<ChestPreview> preview;
    Ref<Button> btn_close, btn_Open, btn_highPass;
    Ref<Object> BattlePassHighPass;
    Ref<Text> txt_highPassPay;
    Ref<Object> textInfo, B;  // the offer's texts; `B` also promises an end to ads

    FIELDS(BattlePassChestPopup, preview, btn_close, btn_Open, btn_highPass, BattlePassHighPass,
           txt_highPassPay, textInfo, B);
};
REGISTER_COMPONENT(BattlePassChestPopup);
