#pragma once

#include <string>
#include <vector>

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Text.h"

/// Lets the player choose one of several texts. The list opens on a click, and closes with the choice or a
/// click elsewhere.
class Dropdown : public Component, public ClickHandler {
public:
    CallBack<int> onChange;

    std::vector<std::string> options;
    Ref<Text> label;
    /// The open list; its first child is the row that is copied for every option.
    Ref<Object> list;
    bool isInteractable = true;

    int Value() const { return value; }
    /// Sets the value, and calls the listeners when that changes it.
    void SetValue(int index);
    void SetValueQuietly(int index);
    void SetOptions(std::vector<std::string> newOptions);
    void Open();
    void Close();
    bool IsOpen() const { return list && list->IsActiveSelf(); }

    void OnCreate() override;
    void OnDisable() override { Close(); }
    void OnClick(const PointerEvent& event) override;

private:
    void Show();

    int value = 0;

    FIELDS(Dropdown, options, label, list, isInteractable, value);
};
REGISTER_COMPONENT(Dropdown);
