#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// Tells players that this version is too old. The only button leads to the store, and nothing closes the
/// page.
class UpdateConfirmView final : public BaseWindow {
public:
    void Show(std::function<void()> confirm) { onConfirm = std::move(confirm); }
    void OnCreate() override;

    std::function<void()> onConfirm;  // never called: the button always leads to the store

private:
    Ref<Button> confirmBtn;

    FIELDS(UpdateConfirmView, confirmBtn);
};
REGISTER_COMPONENT(UpdateConfirmView);
