#pragma once

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/ui/PointerEvents.h"

/// A switch that is on or off. Toggles below the same `ToggleGroup` switch each other off.
class Toggle : public Component, public ClickHandler {
public:
    CallBack<bool> onChange;

    /// The elements that are shown while it is on, and while it is off.
    Ref<Object> onLook;
    Ref<Object> offLook;
    bool isInteractable = true;

    bool IsOn() const { return isOn; }
    /// Switches it on or off, and calls the listeners when that changes it.
    void SetOn(bool on);
    void SetOnQuietly(bool on);

    void OnCreate() override { Show(); }
    void OnFieldsSet() override { Show(); }
    void OnClick(const PointerEvent& event) override;

private:
    void SwitchOthersOff();
    void Show();

    bool isOn = false;

    FIELDS(Toggle, onLook, offLook, isInteractable, isOn);
};
REGISTER_COMPONENT(Toggle);

/// Lets at most one of the toggles below it be on.
class ToggleGroup final : public Component {
public:
    bool mayBeAllOff = false;

    FIELDS(ToggleGroup, mayBeAllOff);
};
REGISTER_COMPONENT(ToggleGroup);
