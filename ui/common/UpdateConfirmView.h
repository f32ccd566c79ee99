#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// This version is too old: the only way on leads to the store. Nothing closes this page.
class UpdateConfirmView final : public BaseWindow {
public:
    void OnCreate() override;

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, UpdateConfirmView& page);

    Ref<Button> confirmBtn;
};

template <class Visitor>
void Describe(Visitor& visitor, UpdateConfirmView& page) {
    visitor("confirmBtn", page.confirmBtn);
}
REGISTER_COMPONENT(UpdateConfirmView);
