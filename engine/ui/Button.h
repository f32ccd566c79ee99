#pragma once

#include <functional>

#include "engine/base/CallBack.h"
#include "engine/base/Operations.h"
#include "engine/base/Registration.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"

/// An element that can be clicked. While it is pressed or disabled, it changes the picture of its object, and
/// its label moves along.
class Button : public Component, public ClickHandler, public PressHandler, public HoverHandler {
public:
    CallBack<> onClick;

    /// The pictures of these states. With null, the usual picture stays.
    const Sprite* pressedSprite = nullptr;
    const Sprite* disabledSprite = nullptr;
    /// The element that moves down while the button is pressed. When there is none, all children of its
    /// object do.
    Ref<Object> label;
    float pressedOffset = 10.0f;
    /// The number of the click's sound; 0 is silent.
    int clickSound = 0;
    /// Whether everything on the button turns grey while it is disabled.
    bool isGrayWhenDisabled = false;

    void SetInteractable(bool interactable);
    /// Shows the picture of a disabled button, though it still reacts: a tap then tells what is missing.
    void LookDisabled(bool disabled);
    /// Returns whether the button reacts: it and all groups around it must be switched on.
    bool IsInteractable() const;
    /// Acts as if the button had been clicked. Does nothing when it is disabled.
    void Click();

    /// Called for every click, before the button's own listeners. The game plays the click sounds with it.
    static std::function<void(Button&)> onAnyClick;

    void OnFieldsSet() override { ShowLook(); }
    void OnDisable() override;
    void OnClick(const PointerEvent&) override { Click(); }
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, Button& button);

    void ShowLook();
    void MoveLabel(float offset);

    bool isInteractable = true;
    bool looksDisabled = false;
    bool isHeld = false;
    bool isOver = false;
    float labelOffset = 0.0f;
};

template <class Visitor>
void Describe(Visitor& visitor, Button& button) {
    visitor("pressed", button.pressedSprite);
    visitor("disabled", button.disabledSprite);
    visitor("label", button.label);
    visitor("pressedOffset", button.pressedOffset);
    visitor("clickSound", button.clickSound);
    visitor("isGrayWhenDisabled", button.isGrayWhenDisabled);
    visitor("isInteractable", button.isInteractable);
    visitor("Click", OperationOf(button, &Button::Click));
}
REGISTER_COMPONENT(Button);
