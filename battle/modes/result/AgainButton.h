#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// A button that plays the same battle again, from its middle or after its end. It shows the price, and looks
/// disabled while the player has too little.
class AgainButton final : public Component {
public:
    void OnEnable() override;
    void OnFrame() override;

    FIELDS(AgainButton);
};
REGISTER_COMPONENT(AgainButton);
