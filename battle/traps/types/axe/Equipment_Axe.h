#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/axe/Trap_5020_Axe.h"
#include "engine/base/Numbers.h"

/// An axe that turns more often, and whose ice freezes.
class Equipment_Axe final : public EquipmentOf<Trap_5020_Axe, EquipmentType::E_Axe> {
protected:
    void LoadSecondEntry() override { Outer().AddAttackCount(Truncate(eSheet->arg2)); }
    void LoadThirdEntry() override { Outer().isFreeze = true; }
};
REGISTER_COMPONENT(Equipment_Axe);
