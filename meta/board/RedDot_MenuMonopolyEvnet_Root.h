#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the board event: dice to roll, a mission to claim, rules and a video that were never seen.
class RedDot_MenuMonopolyEvnet_Root final : public RedDotGroup {
public:
    void Init() override;
    static void UpdateMonopolyRedDot();
};
REGISTER_COMPONENT(RedDot_MenuMonopolyEvnet_Root);
