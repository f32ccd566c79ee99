#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// This version is too old: the only way on leads to the store. Nothing closes this page.
class UpdateConfirmView final : public BaseWindow {
public:
    void OnCreate() override;

private:
    Ref<Button> confirmBtn;

    FIELDS(UpdateConfirmView, confirmBtn);
};
REGISTER_COMPONENT(UpdateConfirmView);
