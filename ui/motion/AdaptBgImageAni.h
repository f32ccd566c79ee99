#pragma once

#include "engine/ui/RectTransform.h"

/// A moving wallpaper. It copies its children in turns, and places the copies in staggered rows.
class AdaptBgImageAni final : public Component {
public:
    using Needs = RectTransform;

    float width = 273.0f;  // distance between two copies
    float height = 267.0f;
    Vec2 move{0.25f, 0.25f};  // page units in a sixtieth of a second, real time

    void OnStart() override;
    void OnFrame() override;

private:
    std::size_t patterns = 0;  // how many children are copied
    float canvasWidth = 0.0f;
    float canvasHeight = 0.0f;

    FIELDS(AdaptBgImageAni, width, height, move);
};
REGISTER_COMPONENT(AdaptBgImageAni);
