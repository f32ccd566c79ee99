#pragma once

#include <functional>

#include "engine/base/Ref.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/pages/BaseWindow.h"

struct Sprite;

/// Asks in which direction a skill goes. The battle runs slowly meanwhile.
class DirectionSelectPopup final : public BaseWindow {
public:
    // Both are forgotten when the popup closes
    std::function<void(Vec2)> OnSelected;
    std::function<void()> OnCancel;

    /// Shows what is to be turned, between the four buttons.
    void ShowThing(const Sprite* picture);

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;

private:
    void Selected(Vec2 dir);
    void Cancel();

    Ref<Button> leftBtn, rightBtn, upBtn, downBtn, DarkenBtn;
    Ref<Image> thing;
    Ref<Object> lanes;

    FIELDS(DirectionSelectPopup, leftBtn, rightBtn, upBtn, downBtn, DarkenBtn, thing, lanes);
};
REGISTER_COMPONENT(DirectionSelectPopup);
