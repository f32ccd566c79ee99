#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "ui/pages/BaseWindow.h"

/// Asks for a new name. It lies above the profile.
class PlayerNameChangePopup final : public BaseWindow {
public:
    void Show();

    void OnCreate() override;

private:
    void ShowLength(const std::string& name);
    void ConfirmClick();

    Ref<TextField> inputField;
    Ref<Text> length;
    Ref<Object> firstTips;
    Ref<Object> ruleTips;
    Ref<Button> confirmBtn;
    Ref<Button> closeBtn;

    FIELDS(PlayerNameChangePopup, inputField, length, firstTips, ruleTips, confirmBtn, closeBtn);
};
REGISTER_COMPONENT(PlayerNameChangePopup);
