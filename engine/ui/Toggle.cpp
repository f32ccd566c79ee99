#include "engine/ui/Toggle.h"

void Toggle::SetOn(bool on) {
    if (isOn == on) return;
    SetOnQuietly(on);
    const Ref<Toggle> self = this;
    if (on) SwitchOthersOff();
    if (self) onChange(on);
}

void Toggle::SetOnQuietly(bool on) {
    isOn = on;
    Show();
}

void Toggle::OnClick(const PointerEvent&) {
    if (!isInteractable) return;
    const auto* group = GetObject().FindInParents<ToggleGroup>();
    if (isOn && group && !group->mayBeAllOff) return;
    SetOn(!isOn);
}

void Toggle::SwitchOthersOff() {
    const auto* group = GetObject().FindInParents<ToggleGroup>();
    if (!group) return;
    std::vector<Ref<Toggle>> others;
    for (Toggle* toggle : group->GetObject().FindAllInChildren<Toggle>()) {
        if (toggle != this) others.emplace_back(toggle);
    }
    for (const Ref<Toggle>& other : others) {
        if (other) other->SetOn(false);
    }
}

void Toggle::Show() {
    if (onLook) onLook->SetActive(isOn);
    if (offLook) offLook->SetActive(!isOn);
}
