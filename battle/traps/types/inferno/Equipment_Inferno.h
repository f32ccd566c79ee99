#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/inferno/Trap_Inferno.h"

/// A dragon whose breath may leave the tile in front of it burning, and turns enemies that burn to death into
/// frogs that explode.
class Equipment_Inferno final : public EquipmentOf<Trap_Inferno, EquipmentType::E_Inferno> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void LeaveFlames();
    void OnHit(IHittable& target);
};
REGISTER_COMPONENT(Equipment_Inferno);
