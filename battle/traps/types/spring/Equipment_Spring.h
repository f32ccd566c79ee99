#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/spring/Trap_5015_Spring.h"

/// A larger board, from which units land stunned.
class Equipment_Spring final : public EquipmentOf<Trap_5015_Spring, EquipmentType::E_Spring> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void OnCatapultUnit(Unit& unit);
};
REGISTER_COMPONENT(Equipment_Spring);
