#pragma once

#include <vector>

#include "core/CallBack.h"
#include "engine/base/Describe.h"
#include "engine/ui/Button.h"

/// Buttons of which one is chosen, such as tabs.
class CustomButtonGroup final : public Component {
public:
    bool autoLaunch = true;  // a click chooses; else only `BtnPress`
    std::vector<Ref<Button>> allButtons;
    const Sprite* selectSprite = nullptr;
    const Sprite* normalSprite = nullptr;
    bool isInCludeSize = false;
    Vec2 selectSize;
    Vec2 normalSize;
    bool isEnableSelectItem = false;  // chooses the first one whenever it appears

    /// Told for every button whether it is the chosen one.
    CallBack<Button&, bool> RefreshListCallback;

    void BtnPress(Button& pressed);
    /// Only the look: 1 is chosen, anything else not.
    void SetAllStyle(int code);

    void OnCreate() override;
    void OnEnable() override;

private:
    void SetStyle(Button& button, bool isSelected) const;

    FIELDS(CustomButtonGroup, autoLaunch, allButtons, selectSprite, normalSprite, isInCludeSize, selectSize,
           normalSize, isEnableSelectItem);
};
REGISTER_COMPONENT(CustomButtonGroup);
