#pragma once

#include "engine/base/Registration.h"

/// Turns its object about the vertical axis, like a spinning coin.
class Rotate final : public Component {
public:
    void OnFrame() override;

private:
    float angle = 0.0f;  // degrees

    FIELDS(Rotate);
};
REGISTER_COMPONENT(Rotate);
