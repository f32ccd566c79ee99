#pragma once

#include "engine/ui/RectTransform.h"

/// Keeps its object as large as another, and somewhat more. Where that is a text, as high as the text needs:
/// a bubble.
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
