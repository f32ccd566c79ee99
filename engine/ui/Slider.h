#pragma once

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"

/// Sets a value between two ends. It is shown by a bar that grows and a handle at the bar's end. It also
/// serves as a progress bar that can't be dragged.
class Slider : public Component, public PressHandler, public DragHandler {
public:
    CallBack<float> onChange;

    /// The bar. It is stretched from the left edge of its parent, along which the handle moves.
    Ref<RectTransform> fill;
    Ref<RectTransform> handle;
    float min = 0.0f;
    float max = 1.0f;
    bool isWhole = false;
    bool isInteractable = true;

    float Value() const { return value; }
    /// Sets the value, and calls the listeners when that changes it.
    void SetValue(float newValue);
    void SetValueQuietly(float newValue);
    /// Returns the value as a share of the way between the ends, 0 to 1.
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
