#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/barrel/Trap_5024_Barrel.h"

/// Barrels full of something strong: enemies that they strike stagger ever after, and attack their own side
/// for a while.
class Equipment_Barrel final : public EquipmentOf<Trap_5024_Barrel, EquipmentType::E_Barrel> {
protected:
    void LoadSecondEntry() override;

private:
    void OnHitUnit(Unit& unit);
};
REGISTER_COMPONENT(Equipment_Barrel);
