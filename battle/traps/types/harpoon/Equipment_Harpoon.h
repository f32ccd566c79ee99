#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/harpoon/Trap_Harpoon.h"

/// Ropes that tear harder, and take another enemy along.
class Equipment_Harpoon final : public EquipmentOf<Trap_Harpoon, EquipmentType::E_Harpoon> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;
};
REGISTER_COMPONENT(Equipment_Harpoon);
