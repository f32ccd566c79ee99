#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/bolt/Trap_Bolt.h"

/// Bolts that hit harder close by, and poison.
class Equipment_Bolt final : public EquipmentOf<Trap_Bolt, EquipmentType::E_Bolt> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void OnHit(IHittable& target);
};
REGISTER_COMPONENT(Equipment_Bolt);
