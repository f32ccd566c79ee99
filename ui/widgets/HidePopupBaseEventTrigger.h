#pragma once

#include "engine/ui/PointerEvents.h"
#include "ui/pages/BaseWindow.h"

/// Closes the window around it when it is tapped: for the dark background of a popup, and for plain close
/// buttons.
class HidePopupBaseEventTrigger final : public Component, public ClickHandler {
public:
    Ref<BaseWindow> baseWindow;  // the window to close, when it isn't the nearest one

    void OnClick(const PointerEvent&) override {
        BaseWindow* window = baseWindow ? baseWindow.Get() : GetObject().FindInParents<BaseWindow>();
        if (window) window->Hide();
    }

    FIELDS(HidePopupBaseEventTrigger, baseWindow);
};
REGISTER_COMPONENT(HidePopupBaseEventTrigger);
