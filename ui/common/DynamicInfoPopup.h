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

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, DynamicInfoPopup& page);

    Ref<RectTransform> bg_rect;  // grows with the text
    Ref<Text> txt_title;
    Ref<Text> txt_info;
    Ref<Button> btn_close;
    float roomAround = 0.0f;  // the panel's height without the text
};

template <class Visitor>
void Describe(Visitor& visitor, DynamicInfoPopup& page) {
    visitor("bg_rect", page.bg_rect);
    visitor("txt_title", page.txt_title);
    visitor("txt_info", page.txt_info);
    visitor("btn_close", page.btn_close);
    visitor("roomAround", page.roomAround);
}
REGISTER_COMPONENT(DynamicInfoPopup);
