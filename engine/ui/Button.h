#pragma once

#include <functional>

#include "engine/base/Operations.h"
#include "engine/base/Registration.h"
#include "engine/base/Signal.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"

/// Can be clicked. Changes the picture of its object while it is pressed or disabled, and moves its label
/// along.
class Button : public Component, public ClickHandler, public PressHandler, public HoverHandler {
public:
    Signal<> onClick;

    /// None: the picture stays as it is.
    const Sprite* pressedSprite = nullptr;
    const Sprite* disabledSprite = nullptr;
    /// What moves down while it is pressed; the children of its object when there is none.
    Ref<Object> label;
    float pressedOffset = 10.0f;
    /// The number of the sound of a click, for `onAnyClick`; 0: silent.
    int clickSound = 0;
    /// Greys everything on it while it is disabled.
    bool isGrayWhenDisabled = false;

    void SetInteractable(bool interactable);
    /// Its own switch and those of the groups around it.
    bool IsInteractable() const;
    /// As if it had been clicked; nothing when it is disabled.
    void Click();

    /// Called before the listeners of every button; plays the click sounds.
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
