#pragma once

#include <functional>

#include "engine/base/Ref.h"
#include "ui/pages/BaseWindow.h"

class Button;

/// Asks which way a skill shall go. The battle runs slowly meanwhile.
class DirectionSelectPopup final : public BaseWindow {
public:
    // For this opening only
    std::function<void(Vec2)> OnSelected;
    std::function<void()> OnCancel;

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;

private:
    void Selected(Vec2 dir);
    void Cancel();

    Ref<Button> leftBtn, rightBtn, upBtn, downBtn, DarkenBtn;

    FIELDS(DirectionSelectPopup, leftBtn, rightBtn, upBtn, downBtn, DarkenBtn);
};
REGISTER_COMPONENT(DirectionSelectPopup);
