#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// Shows what can be drawn from each of the three crates, and how much of it.
class ChestMessageView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    Ref<Button> closeBtn;
    Ref<Object> crates;

    FIELDS(ChestMessageView, closeBtn, crates);
};
REGISTER_COMPONENT(ChestMessageView);
