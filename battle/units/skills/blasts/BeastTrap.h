#pragma once

#include "battle/units/skills/BaseBomb.h"

/// A trap that waits for an enemy and bites once.
class BeastTrap final : public BaseBomb {
private:
    void SetLaunchAnimation() override;
    void Launch() override;
};
REGISTER_COMPONENT(BeastTrap);
