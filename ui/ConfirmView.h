#pragma once

#include <functional>
#include <string_view>

#include "ui/BaseWindow.h"

class Button;
class Image;
class Text;

/// Asks before something is done, with its price when it has one. The price is only shown: `onConfirm` spends
/// it.
class ConfirmView final : public BaseWindow {
public:
    enum class ConfirmModel { None, Gem };

    void Show(std::string_view info, std::function<void()> onConfirm, ConfirmModel mode = ConfirmModel::None,
              int cost = 0);

    void OnCreate() override;

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, ConfirmView& page);

    void ShowConfirmModel(ConfirmModel mode, int cost);
    void OnConfirm();
    void OnCancel() { Hide(); }

    Ref<Text> txt_info;
    Ref<Button> confirmBtn;
    Ref<Button> cancelBtn;
    Ref<Text> txt_confirm;
    Ref<Object> buy;
    Ref<Image> img_buy_gem;
    Ref<Object> buy_num;
    Ref<Text> txt_buy_num;
    std::function<void()> onConfirm;
};
