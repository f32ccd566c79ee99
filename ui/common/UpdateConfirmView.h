#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// This version is too old: the only way on leads to the store. Nothing closes this page.
class UpdateConfirmView final : public BaseWindow {
public:
    void Show(std::function<void()> confirm) { onConfirm = std::move(confirm); }
    void OnCreate() override;

    std::function<void()> onConfirm;  // only kept: the button leads to the store, whatever the opener wants

private:
    Ref<Button> confirmBtn;

    FIELDS(UpdateConfirmView, confirmBtn);
};
REGISTER_COMPONENT(UpdateConfirmView);
