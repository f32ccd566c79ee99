#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/rocket/Trap_5018_Rocket.h"

/// Its last trait doesn't count among those that the battle allows. The lower price of its traits comes from
/// `EquipmentAbility`.
class Equipment_Rocket final : public EquipmentOf<Trap_5018_Rocket, EquipmentType::E_Rocket> {
protected:
    void LoadThirdEntry() override;
};
REGISTER_COMPONENT(Equipment_Rocket);
