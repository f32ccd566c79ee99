#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the card tab. It shows when a card is new or can be upgraded.
class RedDot_Card_Root final : public RedDotGroup {
public:
    void Init() override;

    FIELDS(RedDot_Card_Root);
};
REGISTER_COMPONENT(RedDot_Card_Root);
