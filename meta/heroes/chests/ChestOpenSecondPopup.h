/*
 * Declares a popup that shows nothing of its own until SetInfo gives it a grade, a picture and a
 * heading; both of its buttons just close it.
 */
#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Lists the trap cards of one grade that a chest can bring.
class ChestOpenSecondPopup final : public BaseWindow {
public:
    // The grade is compared with TrapSheet::cardQuality.
    void SetInfo(int grade, std::string_view cardSprite, std::string heading);

    void OnCreate() override;
    void ShowExample(std::string_view which) override;

private:
    Ref<Text> title;
    Ref<Image> card;
    Ref<Object> content;
    Ref<Button> okBtn, closeBtn;

    FIELDS(ChestOpenSecondPopup, title, card, content, okBtn, closeBtn);
};
REGISTER_COMPONENT(ChestOpenSecondPopup);
