#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/barrel/Trap_5024_Barrel.h"

/// Barrels full of something strong: whom they strike staggers ever after, and turns on its own for a while.
class Equipment_Barrel final : public EquipmentOf<Trap_5024_Barrel, EquipmentType::E_Barrel> {
protected:
    void LoadSecondEntry() override;

private:
    void OnHitUnit(Unit& unit);
};
REGISTER_COMPONENT(Equipment_Barrel);
