#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/teleporter/Trap_Teleporter.h"

/// A journey that may stun, and may leave a bomb on the traveller.
class Equipment_Teleporter final : public EquipmentOf<Trap_Teleporter, EquipmentType::E_Teleporter> {
protected:
    /// A teleporter never attacks, so its ring makes it ready sooner instead.
    void LoadFirstEntry() override { trap->UniversalCoolDownChange(eSheet->arg1); }
    void LoadSecondEntry() override;

private:
    void OnTransfer(Unit& unit);
};
REGISTER_COMPONENT(Equipment_Teleporter);
