#include "engine/ui/Button.h"

std::function<void(Button&)> Button::onAnyClick;

void Button::SetInteractable(bool interactable) {
    isInteractable = interactable;
    ShowLook();
}

void Button::LookDisabled(bool disabled) {
    looksDisabled = disabled;
    ShowLook();
}

bool Button::IsInteractable() const {
    if (!isInteractable) return false;
    for (const Object* object = &GetObject(); object; object = object->Parent()) {
        const auto* group = object->Find<WidgetGroup>();
        if (group && !group->isInteractable) return false;
    }
    return true;
}

void Button::Click() {
    if (!IsInteractable() || !IsActive()) return;
    const Ref<Button> self = this;
    if (onAnyClick) onAnyClick(*this);
    if (self) onClick();
}

void Button::OnDisable() {
    isHeld = isOver = false;
    ShowLook();
}

void Button::OnPointerDown(const PointerEvent&) {
    isHeld = isOver = true;
    ShowLook();
}

void Button::OnPointerUp(const PointerEvent&) {
    isHeld = false;
    ShowLook();
}

void Button::OnPointerEnter(const PointerEvent&) {
    isOver = true;
    ShowLook();
}

void Button::OnPointerExit(const PointerEvent&) {
    isOver = false;
    ShowLook();
}

void Button::ShowLook() {
    const bool isPressed = isInteractable && isHeld && isOver && IsInteractable();
    if (Image* image = GetObject().Find<Image>()) {
        const bool isDull = !isInteractable || looksDisabled;
        image->replacement = isDull ? disabledSprite : isPressed ? pressedSprite : nullptr;
    }
    if (isGrayWhenDisabled) {
        auto* group = GetObject().Find<WidgetGroup>();
        if (!group && !isInteractable) group = &GetObject().Add<WidgetGroup>();
        if (group) group->gray = isInteractable ? 0.0f : 1.0f;
    }
    MoveLabel(isPressed && pressedSprite ? pressedOffset : 0.0f);
}

void Button::MoveLabel(float offset) {
    if (offset == labelOffset) return;
    const Vec2 step{0.0f, labelOffset - offset};
    labelOffset = offset;
    if (label) return label->SetLocalPosition(label->LocalPosition() + step);
    for (std::size_t i = 0; i < GetObject().ChildCount(); ++i) {
        Object& child = GetObject().Child(i);
        child.SetLocalPosition(child.LocalPosition() + step);
    }
}
