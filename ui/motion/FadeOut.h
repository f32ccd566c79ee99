#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

/// Lets the window around it fade out. For the game and for touches the window is closed at once; players
/// still see its afterimage, which fades and shrinks.
class FadeOut final : public Component {
public:
    float seconds = 0.12f;

    /// Lets the page's afterimage stay that long before it fades, so that players see a last movement. This
    /// counts for the next close only.
    static void Hold(const Object& page, float holdSeconds);

    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<Object> afterimage;
    double shownAt = 0.0;
    float holdSeconds = 0.0f;

    FIELDS(FadeOut, seconds);
};
REGISTER_COMPONENT(FadeOut);
