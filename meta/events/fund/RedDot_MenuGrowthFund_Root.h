#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the fund. It shows while something can be claimed, and until the fund was opened once.
class RedDot_MenuGrowthFund_Root final : public RedDotGroup {
public:
    void Init() override;
    static void Update();

private:
    void OnLevelUp() { Update(); }
};
REGISTER_COMPONENT(RedDot_MenuGrowthFund_Root);
