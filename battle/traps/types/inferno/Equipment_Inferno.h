#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/inferno/Trap_Inferno.h"

/// A dragon whose breath may leave the tile before it burning, and turns whom it burns down into a frog that
/// pops.
class Equipment_Inferno final : public EquipmentOf<Trap_Inferno, EquipmentType::E_Inferno> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void LeaveFlames();
    void OnHit(IHittable& target);
};
REGISTER_COMPONENT(Equipment_Inferno);
