#include "ui/widgets/CustomButtonGroup.h"

void CustomButtonGroup::OnCreate() {
    for (const Ref<Button>& button : allButtons) {
        button->onClick.Listen(*this, [this, button] {
            if (autoLaunch) BtnPress(*button);
        });
    }
}

void CustomButtonGroup::OnEnable() {
    if (isEnableSelectItem && autoLaunch && !allButtons.empty()) BtnPress(*allButtons.front());
}

void CustomButtonGroup::BtnPress(Button& pressed) {
    const std::vector<Ref<Button>> buttons = allButtons;
    for (const Ref<Button>& button : buttons) {
        if (!button) continue;
        const bool isSelected = button.Get() == &pressed;
        SetStyle(*button, isSelected);
        RefreshListCallback(*button, isSelected);
    }
}

void CustomButtonGroup::SetAllStyle(int code) {
    for (const Ref<Button>& button : allButtons) {
        if (button) SetStyle(*button, code == 1);
    }
}

void CustomButtonGroup::SetStyle(Button& button, bool isSelected) const {
    auto* image = button.GetObject().Find<Image>();
    if (!image) return;
    image->sprite = isSelected ? selectSprite : normalSprite;
    if (isInCludeSize) image->GetRect().SetSizeDelta(isSelected ? selectSize : normalSize);
}
