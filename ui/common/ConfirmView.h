#pragma once

#include <functional>
#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Motions.h"
#include "engine/ui/Text.h"
#include "ui/common/ConfirmModel.h"
#include "ui/pages/BaseWindow.h"

/// Asks before something is done, and shows its price when it has one. The price isn't paid here: `onConfirm`
/// does that.
class ConfirmView final : public BaseWindow {
public:
    void Show(std::string_view info, std::function<void()> confirm, ConfirmModel mode = ConfirmModel::None,
              int cost = 0);
    /// Lifts the card if its yes would come to lie over that button, where a hand may go on tapping.
    void KeepYesFrom(const Rect& button);
    /// Asks before something is lost. The large button keeps it; `keep` and `lose` are the buttons' terms.
    static void Warn(std::string_view info, std::string_view keep, std::string_view lose,
                     std::function<void()> onLose);

    void OnCreate() override;
    void ShowExample(std::string_view) override;

private:
    void ShowConfirmModel(ConfirmModel mode, int cost);
    void ShowButtons(bool isWarning);
    void OnConfirm();

    Ref<SlideIn> card;
    Ref<Text> txt_info;
    Ref<Button> confirmBtn;
    Ref<Button> cancelBtn;
    Ref<Text> txt_confirm;
    Ref<Object> buy;  // the price, which replaces txt_confirm
    Ref<Object> img_buy_gem;
    Ref<Object> img_buy_ticket;
    Ref<Object> buy_num;
    Ref<Text> txt_buy_num;
    Ref<Button> keepBtn;  // this and the next replace the two others when something may be lost
    Ref<Button> loseBtn;
    std::function<void()> onConfirm;
    int questionCount = 0;

    FIELDS(ConfirmView, card, txt_info, confirmBtn, cancelBtn, txt_confirm, buy, img_buy_gem, img_buy_ticket,
           buy_num, txt_buy_num, keepBtn, loseBtn);
};
REGISTER_COMPONENT(ConfirmView);
