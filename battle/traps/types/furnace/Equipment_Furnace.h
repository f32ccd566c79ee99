#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/furnace/Trap_5025_Furnace.h"

/// A furnace whose draught pulls enemies towards it, and makes them jump when they catch fire.
class Equipment_Furnace final : public EquipmentOf<Trap_5025_Furnace, EquipmentType::E_Furnace> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void DrawIn(Unit& unit);
    void MakeJump(Unit& unit);
};
REGISTER_COMPONENT(Equipment_Furnace);
