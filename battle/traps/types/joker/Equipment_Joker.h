#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/joker/Trap_5026_Joker.h"

/// A haunted box: with each prank one ghost swallows an enemy, and others haunt the rest.
class Equipment_Joker final : public EquipmentOf<Trap_5026_Joker, EquipmentType::E_Joker> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void Swallow(Unit& unit);
    void Haunt(IHittable& target);
};
REGISTER_COMPONENT(Equipment_Joker);
