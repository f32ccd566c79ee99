#pragma once

#include "engine/base/Math.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// Keeps an effect in the world at the same width on the screen, whatever the camera's zoom and the screen's
/// shape.
class UIParticleScale final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    Vec2 scale;  // the scale that its template gives

    FIELDS(UIParticleScale);
};
REGISTER_COMPONENT(UIParticleScale);
