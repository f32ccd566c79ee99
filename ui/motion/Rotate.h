#pragma once

#include "engine/base/Registration.h"

/// Turns about its upright axis, like a coin on its edge.
class Rotate final : public Component {
public:
    void OnFrame() override;

private:
    float angle = 0.0f;  // degrees
};

template <class Visitor>
void Describe(Visitor&, Rotate&) {}
REGISTER_COMPONENT(Rotate);
