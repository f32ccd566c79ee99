#pragma once

#include "battle/traps/equipment/BaseEquipment.h"

/// Spikes that reach flying enemies, and poison.
class Equipment_Spike final : public EquipmentOf<Trap, EquipmentType::E_Spike> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void OnHit(IHittable& target);
};
REGISTER_COMPONENT(Equipment_Spike);
