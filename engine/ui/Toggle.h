#pragma once

#include "engine/base/Registration.h"
#include "engine/base/Signal.h"
#include "engine/ui/PointerEvents.h"

/// On or off. Toggles below the same `ToggleGroup` switch each other off.
class Toggle : public Component, public ClickHandler {
public:
    Signal<bool> onChange;

    /// Shown while it is on, and while it is off.
    Ref<Object> onLook;
    Ref<Object> offLook;
    bool isInteractable = true;

    bool IsOn() const { return isOn; }
    /// Tells the listeners when it changes.
    void SetOn(bool on);
    void SetOnQuietly(bool on);

    void OnCreate() override { Show(); }
    void OnFieldsSet() override { Show(); }
    void OnClick(const PointerEvent& event) override;

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, Toggle& toggle);

    void SwitchOthersOff();
    void Show();

    bool isOn = false;
};

template <class Visitor>
void Describe(Visitor& visitor, Toggle& toggle) {
    visitor("onLook", toggle.onLook);
    visitor("offLook", toggle.offLook);
    visitor("isInteractable", toggle.isInteractable);
    visitor("isOn", toggle.isOn);
}
REGISTER_COMPONENT(Toggle);

/// At most one of the toggles below is on.
class ToggleGroup final : public Component {
public:
    bool mayBeAllOff = false;
};

template <class Visitor>
void Describe(Visitor& visitor, ToggleGroup& group) {
    visitor("mayBeAllOff", group.mayBeAllOff);
}
REGISTER_COMPONENT(ToggleGroup);
