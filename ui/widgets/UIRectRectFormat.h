#pragma once

#include "engine/ui/RectTransform.h"

/// Keeps its object a little larger than another one. If the other is a text, the height that it needs
/// counts: the object is then a bubble around it.
class UIRectRectFormat final : public Component {
public:
    using Needs = RectTransform;

    Ref<RectTransform> relateRect;
    float leftright = 0.0f;
    float topdown = 0.0f;

    void OnLateFrame() override;

    FIELDS(UIRectRectFormat, relateRect, leftright, topdown);
};
REGISTER_COMPONENT(UIRectRectFormat);
