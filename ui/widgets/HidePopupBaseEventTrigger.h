#pragma once

#include "engine/ui/PointerEvents.h"
#include "ui/pages/BaseWindow.h"

/// A tap on it closes the window around it: for the dark ground behind a popup, and for plain close buttons.
class HidePopupBaseEventTrigger final : public Component, public ClickHandler {
public:
    Ref<BaseWindow> baseWindow;  // another one than the nearest

    void OnClick(const PointerEvent&) override {
        BaseWindow* window = baseWindow ? baseWindow.Get() : GetObject().FindInParents<BaseWindow>();
        if (window) window->Hide();
    }

    FIELDS(HidePopupBaseEventTrigger, baseWindow);
};
REGISTER_COMPONENT(HidePopupBaseEventTrigger);
