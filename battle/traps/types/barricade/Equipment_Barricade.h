#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/barricade/Trap_Barricade.h"

/// A barricade that hits back. The free barricades of the second entry are given by `EquipmentAbility`.
class Equipment_Barricade final : public EquipmentOf<Trap_Barricade, EquipmentType::E_Barricade> {
protected:
    /// A barricade never attacks, so its belt makes it sturdier instead.
    void LoadFirstEntry() override { Outer().AddDurable(eSheet->arg1); }
    void LoadThirdEntry() override;

private:
    void Reflect(float damage, IHittable* attacker);
};
REGISTER_COMPONENT(Equipment_Barricade);
