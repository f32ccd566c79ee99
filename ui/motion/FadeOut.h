#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

/// The window that it lies in is seen to leave. For the game and for touches a window is closed at once; only
/// its afterimage fades, and what has popped in withdraws.
class FadeOut final : public Component {
public:
    float seconds = 0.12f;

    /// The next time that this page closes, its picture stays that long first: a last motion is to be seen.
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
