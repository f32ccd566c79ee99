#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/bola/Trap_Bola.h"

/// Longer ropes, which tie more units together.
class Equipment_Bola final : public EquipmentOf<Trap_Bola, EquipmentType::E_Bola> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;
};
REGISTER_COMPONENT(Equipment_Bola);
