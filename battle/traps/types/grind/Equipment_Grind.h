#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/grind/Trap_Grind.h"

/// A grinder that spits shards while it is jammed; the best ones burst.
class Equipment_Grind final : public EquipmentOf<Trap_Grind, EquipmentType::E_Grind> {
public:
    void OnFrame() override;

private:
    void Spit();

    float fireTimer = 0.0f;
};
REGISTER_COMPONENT(Equipment_Grind);
