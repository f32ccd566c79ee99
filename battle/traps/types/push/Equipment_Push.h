#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/push/Trap_Push.h"

/// A glove that punches several times in a row, and stuns enemies that it slams against a wall.
class Equipment_Push final : public EquipmentOf<Trap_Push, EquipmentType::E_Push> {
protected:
    void LoadFirstEntry() override;
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void OnPushUnitOnWall(Unit& unit);
};
REGISTER_COMPONENT(Equipment_Push);
