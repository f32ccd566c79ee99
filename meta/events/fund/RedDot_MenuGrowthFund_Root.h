#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the fund: something can be claimed, or it was never opened.
class RedDot_MenuGrowthFund_Root final : public RedDotGroup {
public:
    void Init() override;
    static void Update();
};
REGISTER_COMPONENT(RedDot_MenuGrowthFund_Root);
