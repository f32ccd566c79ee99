#pragma once

#include <vector>

#include "engine/base/CallBack.h"
#include "engine/base/Describe.h"
#include "engine/ui/Button.h"

/// Buttons of which one is selected, such as tabs.
class CustomButtonGroup final : public Component {
public:
    bool autoLaunch = true;  // a click selects a button; otherwise only `BtnPress` does
    std::vector<Ref<Button>> allButtons;
    const Sprite* selectSprite = nullptr;
    const Sprite* normalSprite = nullptr;
    bool isInCludeSize = false;
    Vec2 selectSize;
    Vec2 normalSize;
    bool isEnableSelectItem = false;  // selects the first button whenever the group appears

    /// Called for every button, with whether it is the selected one.
    CallBack<Button&, bool> RefreshListCallback;

    void BtnPress(Button& pressed);
    /// Changes only the look of all buttons: 1 is selected, any other number isn't.
    void SetAllStyle(int code);

    void OnCreate() override;
    void OnEnable() override;

private:
    void SetStyle(Button& button, bool isSelected) const;

    FIELDS(CustomButtonGroup, autoLaunch, allButtons, selectSprite, normalSprite, isInCludeSize, selectSize,
           normalSize, isEnableSelectItem);
};
REGISTER_COMPONENT(CustomButtonGroup);
