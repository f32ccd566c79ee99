#pragma once

#include "battle/units/minions/Minion.h"

/// The player's imp: it stabs enemies that come within a tile of its place.
class Unit_Demon final : public Minion {
public:
    void InitDemon(const UnitSheet& sheet, Vec2 position, float hpMultiplier, float atkMultiplier,
                   float recoverShare, std::string_view skinName);
    bool IsDemon() const override { return true; }

    CallBack<Unit&> killTargetAction;  // called with this demon when it has killed
    int reviveCount = 0;               // further lives that it has
    int killCount = 0;

protected:
    void Scout() override;
    bool Chase() override;
    void AttackTrigger() override;
    bool MayDie(UnitDeathReason reason) override;
};
REGISTER_COMPONENT(Unit_Demon);
