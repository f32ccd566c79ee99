#pragma once

#include "engine/base/Registration.h"
#include "engine/base/Signal.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"

/// A value between two ends, shown by a bar that grows and a handle that rides on its end. Also serves as a
/// progress bar that nobody can drag.
class Slider : public Component, public PressHandler, public DragHandler {
public:
    Signal<float> onChange;

    /// Stretched from the left edge of its parent, which is the way that the handle goes.
    Ref<RectTransform> fill;
    Ref<RectTransform> handle;
    float min = 0.0f;
    float max = 1.0f;
    bool isWhole = false;
    bool isInteractable = true;

    float Value() const { return value; }
    /// Tells the listeners when it changes.
    void SetValue(float newValue);
    void SetValueQuietly(float newValue);
    /// 0 to 1.
    float Share() const;

    void OnCreate() override { Show(); }
    void OnFieldsSet() override { Show(); }
    void OnPointerDown(const PointerEvent& event) override { Follow(event); }
    void OnDrag(const PointerEvent& event) override { Follow(event); }

private:
    void Follow(const PointerEvent& event);
    void Show();
    static void ShowFill(RectTransform& bar, float share);

    float value = 0.0f;

    FIELDS(Slider, fill, handle, min, max, isWhole, isInteractable, value);
};
REGISTER_COMPONENT(Slider);
