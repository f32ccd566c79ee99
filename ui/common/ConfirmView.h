#pragma once

#include <functional>
#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/common/ConfirmModel.h"
#include "ui/pages/BaseWindow.h"

/// Asks before something is done, and shows its price when it has one. The price isn't paid here: `onConfirm`
/// does that.
class ConfirmView final : public BaseWindow {
public:
    void Show(std::string_view info, std::function<void()> confirm, ConfirmModel mode = ConfirmModel::None,
              int cost = 0);

    void OnCreate() override;
    void ShowExample(std::string_view) override;

private:
    void ShowConfirmModel(ConfirmModel mode, int cost);
    void OnConfirm();

    Ref<Text> txt_info;
    Ref<Button> confirmBtn;
    Ref<Button> cancelBtn;
    Ref<Text> txt_confirm;
    Ref<Object> buy;  // the price, which replaces txt_confirm
    Ref<Object> img_buy_gem;
    Ref<Object> img_buy_ticket;
    Ref<Object> buy_num;
    Ref<Text> txt_buy_num;
    std::function<void()> onConfirm;
    int questionCount = 0;

    FIELDS(ConfirmView, txt_info, confirmBtn, cancelBtn, txt_confirm, buy, img_buy_gem, img_buy_ticket,
           buy_num, txt_buy_num);
};
REGISTER_COMPONENT(ConfirmView);
