#pragma once

#include "engine/ui/RectTransform.h"

/// A wallpaper that drifts: copies of its children, by turns, in staggered rows.
class AdaptBgImageAni final : public Component {
public:
    using Needs = RectTransform;

    float width = 273.0f;  // from one copy to the next
    float height = 267.0f;
    Vec2 move{0.25f, 0.25f};  // in a sixtieth of a real second

    void OnStart() override;
    void OnFrame() override;

private:
    std::size_t patterns = 0;  // the children that are copied
    float canvasWidth = 0.0f;
    float canvasHeight = 0.0f;

    FIELDS(AdaptBgImageAni, width, height, move);
};
REGISTER_COMPONENT(AdaptBgImageAni);
