#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the board event. They show for dice to roll, for a mission to claim, and for rules and a
/// video that were never looked at.
class RedDot_MenuMonopolyEvnet_Root final : public RedDotGroup {
public:
    void Init() override;
    static void UpdateMonopolyRedDot();
};
REGISTER_COMPONENT(RedDot_MenuMonopolyEvnet_Root);
