#pragma once

#include "battle/units/Unit.h"

/// A ram that looks for no targets and rolls on. When it breaks, or reaches the portal, the units inside jump
/// out.
class Unit_Ram final : public Unit {
public:
    void Die(UnitDeathReason reason) override;

protected:
    void Scout() override {}
    void AttackTrigger() override;
    void AttackAnimationComplete() override;
    void LastDeed() override;

private:
    void OnRamDie();

    bool hasStruck = false;  // in this attack
    bool hasFallen = false;
};
REGISTER_COMPONENT(Unit_Ram);
