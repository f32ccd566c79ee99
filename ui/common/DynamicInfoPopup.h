#pragma once

#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// A title and a text of any length.
class DynamicInfoPopup final : public BaseWindow {
public:
    void SetTitleAndInfo(std::string_view title, std::string_view info);
    void ClosePage();

    void OnCreate() override;
    void ShowExample(std::string_view) override;

private:
    Ref<RectTransform> bg_rect;  // grows with the text
    Ref<Text> txt_title;
    Ref<Text> txt_info;
    Ref<Button> btn_close;
    float roomAround = 0.0f;  // the panel's height when the text is empty

    FIELDS(DynamicInfoPopup, bg_rect, txt_title, txt_info, btn_close, roomAround);
};
REGISTER_COMPONENT(DynamicInfoPopup);
