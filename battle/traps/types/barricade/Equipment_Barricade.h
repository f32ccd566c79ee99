#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/barricade/Trap_Barricade.h"

/// A barricade that hits back. The free barricades of the second entry are given by `EquipmentAbility`.
class Equipment_Barricade final : public EquipmentOf<Trap_Barricade, EquipmentType::E_Barricade> {
protected:
    void LoadThirdEntry() override;

private:
    void Reflect(float damage, IHittable* attacker);
};
REGISTER_COMPONENT(Equipment_Barricade);
