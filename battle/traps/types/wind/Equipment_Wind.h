#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/wind/Trap_5014_Wind.h"

/// A cold that spreads, and that may roll one of its victims into a snowball.
class Equipment_Wind final : public EquipmentOf<Trap_5014_Wind, EquipmentType::E_Wind> {
protected:
    void LoadSecondEntry() override { Outer().isSticky = true; }
    void LoadThirdEntry() override;

private:
    void OnAttackOver();
    void RollUp(Unit& unit);
};
REGISTER_COMPONENT(Equipment_Wind);
