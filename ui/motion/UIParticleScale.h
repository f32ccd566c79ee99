#pragma once

#include "engine/base/Math.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// Keeps an effect of the world as wide on the screen as it was made, at any zoom and on any shape of screen.
class UIParticleScale final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    Vec2 scale;  // as it was made
};

template <class Visitor>
void Describe(Visitor&, UIParticleScale&) {}
REGISTER_COMPONENT(UIParticleScale);
