#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the shop. They show when something is free, when there is a key to use, and when a pack is
/// new.
class RedDot_Store_Root final : public RedDotGroup {
public:
    void Init() override;
    static void SetGiftBagRedDotState(bool isRead);
};
REGISTER_COMPONENT(RedDot_Store_Root);
