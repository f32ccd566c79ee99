#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Sells the pack that keeps all three blessings running.
class VideoBuffPackPopup final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    Ref<Button> closeBtn, payBtn, descBtn;
    Ref<Text> gemTxt, payTxt;
    Ref<Object> trapDescPopup;

    FIELDS(VideoBuffPackPopup, closeBtn, payBtn, descBtn, gemTxt, payTxt, trapDescPopup);
};
REGISTER_COMPONENT(VideoBuffPackPopup);
