#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/demon/Trap_DemonSpawer.h"

/// More imps, which get up again after their death.
class Equipment_SpawnerDemon final : public EquipmentOf<Trap_DemonSpawer, EquipmentType::E_SpawnerDemon> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;
};
REGISTER_COMPONENT(Equipment_SpawnerDemon);
