#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the shop: something is free, a key waits, or a pack is new.
class RedDot_Store_Root final : public RedDotGroup {
public:
    void Init() override;
    static void SetGiftBagRedDotState(bool isRead);
};
REGISTER_COMPONENT(RedDot_Store_Root);
